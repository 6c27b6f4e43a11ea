#pragma once

#include "characters/PeopleFixture.h"
#include "engine/animation/Animator.h"
#include "framework/sound/SoundManager.h"
#include "pets/PetDog.h"
#include "pets/PetLeftRightMovementBehaviour.h"

namespace Framework::Custom {

/// A table for pets whose bodies have no more parts than code needs.
class PetFixture : public PeopleFixture {
protected:
    PetFixture() {
        AddManager<SoundManager>();
        for (const char* name : {"Idle", "Walk", "Run", "Sit", "Sleep", "Jump", "Drag"}) {
            movements.states.push_back({name, {0.5f, name != std::string("Jump")}});
            movements.transitions.push_back({"", name, name});
        }
        movements.transitions.push_back({"Jump", "Idle"});
    }

    template <class Kind = PetDog>
    Kind& SpawnPet(Vector2 place, Transform* parent = nullptr) {
        GameObject& mould = CopyAsTemplate(*Resources::Get().Load<GameObject>("pet"));
        auto add = [](const char* name, GameObject& to) -> GameObject& {
            GameObject& part = GameObject::CreateTemplate(name);
            part.GetTransform().SetParent(&to.GetTransform(), Keep::LocalPlacement);
            return part;
        };
        GameObject& look = add("look", mould);
        for (const char* name : {"left eyelid", "right eyelid"}) add(name, look).SetActive(false);
        for (const char* name : {"mouth", "mouth accessory", "neck"}) {
            GameObject& part = CopyAsTemplate(*Resources::Get().Load<GameObject>("place"));
            part.SetName(name);
            part.GetTransform().SetParent(&look.GetTransform(), Keep::LocalPlacement);
        }
        add("detector", look).GetTransform().SetLocalPosition({0.5f, 0.02f, 0});
        mould.GetComponent<Animator>()->SetController(&movements);
        auto& pet = mould.AddComponent<Kind>();
        pet.OnReset();
        pet.tapSounds = {voice};
        GameObject& object = Copy(mould, place, {}, parent ? parent : &table.GetTransform());
        world.StepFrames(2);
        while (world.TakeLog("no room manager found")) {  // nobody is saved here
        }
        return *object.GetComponent<Kind>();
    }

    void Tap(const PetBase& pet) {
        const Vector2 belly = PlaceOf(pet) + Vector2(0, 0.5f);
        Down(belly);
        Lift(belly);
        world.Run(0.3f);
    }
    bool IsSounding(const AudioClip& clip) const {
        const auto sources = Object::FindEverywhere<AudioSource>();
        return std::ranges::any_of(sources, [&](auto* s) { return s->GetClip() == &clip && s->IsPlaying(); });
    }

    PlacementCollider& table = SpawnTable("table", {0, 2}, 8);
    AnimatorController& movements = DataAsset::Make<AnimatorController>("pet");
    AudioClip* voice = &AudioClip::Create("woof", 1, 1000, std::vector<float>(1000));
};

}  // namespace Framework::Custom
