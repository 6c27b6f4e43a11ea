#pragma once

#include "pets/PetAnimator.h"
#include "pets/PetBehaviour.h"

namespace Framework::Custom {

class PetJumpTrick : public IPetTrick, public IPetAnimationBehaviour {
public:
    explicit PetJumpTrick(PetAnimator* animator) : _animator(animator) {}

    void Start() override {
        if (!_animator) return;
        _animator->StartJumpAnimation();
        if (auto* pet = _animator->GetComponent<PetBase>()) pet->PlayJumpSound();
    }
    void Stop() override {}
    bool IsExecuting() const override { return _animator && _animator->IsJumpAnimationPlaying(); }
    PetTrickType GetTrickType() const override { return PetTrickType::Jump; }

private:
    Ref<PetAnimator> _animator;
};

/// Shows whatever trick of a list is asked for.
class PetSimpleTricksBehaviour : public PetBehaviour, public IPetTricksBehaviour {
public:
    using Tricks = std::vector<std::shared_ptr<IPetTrick>>;

    PetSimpleTricksBehaviour(PetBase& pet, Tricks tricks) : PetBehaviour(pet), _petTricks(std::move(tricks)) {}

    void Start(PetTrickType trick) override {
        const auto found = std::ranges::find(_petTricks, trick, [](const auto& t) { return t->GetTrickType(); });
        if (found == _petTricks.end()) return;
        _currentTrick = *found;
        _currentTrick->Start();
    }
    void Stop() override {
        for (const auto& trick : _petTricks) trick->Stop();
    }
    PetTrickType GetCurrentTrick() const override {
        return _currentTrick ? _currentTrick->GetTrickType() : PetTrickType::None;
    }

private:
    Tricks _petTricks;
    std::shared_ptr<IPetTrick> _currentTrick;
};

}  // namespace Framework::Custom
