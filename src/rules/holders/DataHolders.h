#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Sprite.h"
#include "framework/core/Tags.h"
#include "rules/holders/DataHolderBase.h"

// One holder for each kind of value, with what designers do with that kind.

namespace Framework::Actions {

class DataHolderAudio final : public DataHolderBase<Ref<AudioClip>> {
public:
    // They sound from where the holder is. `lockIt` changes nothing.
    WIRED void PlayAudio(AudioClip* clip, float volume, bool is3D, bool lockIt);
    /// Without handing the sound out.
    WIRED void Play(int32_t index, float volume, bool is3D, bool lockIt);
    WIRED void PlayNext(float volume, bool is3D, bool lockIt) { PlayAudio(GetValue(), volume, is3D, lockIt); }
    WIRED void PlayRandom(float volume, bool is3D, bool lockIt) { PlayAudio(GetRandomValue(), volume, is3D, lockIt); }
};

class DataHolderBool final : public DataHolderBase<Flag> {
public:
    WIRED bool CheckAnyTrue() { return CountTrue() > 0; }
    WIRED bool CheckAllTrue() { return CountTrue() == values.size(); }
    /// Whether no more than so many are true, whatever the name says.
    WIRED bool CheckAtLeastTrue(int32_t howMany) { return static_cast<int32_t>(CountTrue()) <= howMany; }
    /// All others become false.
    WIRED void SetOneRandomTrue();
    /// Turns one or all of them round. Nobody is told.
    WIRED void SwitchValue(int32_t index, bool all);

private:
    size_t CountTrue() const { return std::count(values.begin(), values.end(), true); }
};

class DataHolderColor final : public DataHolderBase<Color> {
public:
    /// Colours are the same when they are to two decimals.
    bool ValueExists(Color value) override;
};

class DataHolderFloat final : public DataHolderBase<float> {};

class DataHolderInt final : public DataHolderBase<int32_t> {
public:
    /// What becomes of a number that leaves its range.
    enum class ClampType {
        Clamp = 0,    // it stops at the end
        Loop = 1,     // it goes on at the other end
        PingPong = 2  // it turns round
    };

    /// Where the last `PingPong` was heading: 1 or -1.
    int32_t direction = 1;

    WIRED void IncrementValue(int32_t index, int32_t increment);
    /// The new number is told before it is brought back into its range.
    WIRED void IncrementAndClampValue(int32_t index, int32_t increment, int32_t clampMin, int32_t clampMax,
                                      ClampType clampType);
};

class DataHolderKeyTag final : public DataHolderBase<Ref<KeyTag>> {};
class DataHolderSprite final : public DataHolderBase<Ref<Sprite>> {};

class DataHolderString final : public DataHolderBase<std::string> {
public:
    using DataHolderBase::ValueExists;
    /// Whether one of them contains the text; capital letters don't matter, and `contains` neither.
    WIRED bool ValueExists(std::string value, bool contains);
};

/// Objects to be shown, hidden and placed. A place without an object is passed over.
class DataHolderTransform final : public DataHolderBase<Ref<Transform>> {
public:
    WIRED void SetActive(int32_t index, bool active);
    /// All others get the opposite.
    WIRED void SetActiveExclusive(int32_t index, bool active);
    WIRED void SetActiveRandom(bool active);
    WIRED void SetActiveRandomExclusive(bool active);
    WIRED void SetPosition(int32_t index, Vector2 position, bool local);
    WIRED void SetRotation(int32_t index, float rotation, bool local);
    WIRED void SetUniformScale(int32_t index, float scale);
    /// The scale is always relative to the parent, whatever `local` says.
    WIRED void SetFreeScale(int32_t index, Vector2 scale, bool local);

private:
    Transform* At(int32_t index) const { return IsInside(index) ? values[index].Get() : nullptr; }
    /// Where any object stands; -1 where there is none.
    int32_t PickObject() const;
};

class DataHolderVector2 final : public DataHolderBase<Vector2> {
public:
    /// Without a transform they measure from the holder's own place.
    WIRED bool IsInRange(int32_t index, float range, Transform* transform);
    WIRED Vector2 GetFurthest(Transform* transform);
    WIRED Vector2 GetClosest(Transform* transform);

private:
    float GetDistance(Vector2 point, const Transform* from) const;
};

}  // namespace Framework::Actions
