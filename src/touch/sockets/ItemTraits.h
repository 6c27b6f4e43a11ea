#pragma once

#include "engine/core/GameObject.h"
#include "engine/reflection/Value.h"
#include "framework/Namespaces.h"

// What sockets and their helpers ask of components whose classes they need not know.

namespace Framework::Core {

// What people are like. The numbers are stored.
enum class CharacterState { Standing = 0, Sitting = 1, Sleeping = 2, LayingDown = 3, SittingOnToilet = 4 };
enum class CharacterGender { Male = 0, Female = 1 };
enum class CharacterAge { Adult = 0, Teen = 1, Child = 2, Baby = 3 };

/// Somebody with an age.
class ICharacterAge {
public:
    virtual ~ICharacterAge() = default;
    virtual CharacterAge GetAge() const = 0;
};

/// Somebody of the town, or the clothes stand that is shaped like one.
class ICharacter : public ICharacterAge {
public:
    virtual CharacterGender GetGender() const = 0;
    virtual CharacterState GetState() const = 0;
    // The hand is raised, because it holds something that is not too heavy.
    virtual bool IsRightHandFull() const = 0;
    virtual bool IsLeftHandFull() const = 0;
    /// A clothes stand is no person.
    virtual bool IsPerson() const = 0;
};

/// An animal of the town.
class IPet {
public:
    virtual ~IPet() = default;
};

/// Keeps values of one kind for designers.
class IValueHolder {
public:
    virtual ~IValueHolder() = default;
    /// The class of its values.
    virtual const Type& GetValueType() const = 0;
    virtual bool HoldsValue(const Value& value) const = 0;
};

/// Steps through pictures or objects: how full a box is, how far a door is open.
class ISteppedAnimator {
public:
    virtual ~ISteppedAnimator() = default;
    virtual void Execute() = 0;
    virtual void Revert() = 0;
    /// Shows a state; -1 keeps the present one. A direction of 0 keeps the present one too.
    virtual void Display(int newIndex, int newDirection) = 0;
    virtual int GetCurrentIndex() const = 0;
};

/// Does something to another object.
class ITargetingAction {
public:
    virtual ~ITargetingAction() = default;
    /// Points at it no longer, if it did.
    virtual void ForgetTarget(const Transform& target) = 0;
};

}  // namespace Framework::Core
