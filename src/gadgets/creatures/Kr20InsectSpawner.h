#pragma once

#include "gadgets/creatures/Kr20Insect.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Custom {

/// Lets an insect out whenever a movement has ended, such as that of a lid. There is one of each kind: whoever is out
/// comes again only after it was caught.
class Kr20InsectSpawner final : public Behaviour {
public:
    /// Templates, one of each kind.
    std::vector<Ref<Kr20Insect>> insectsToSpawn;
    /// What is seen of each kind while it is in, in the same order.
    std::vector<Ref<GameObject>> insectsInside;
    /// Where each of them flies first, and then by chance.
    Ref<Transform> firstDestination;
    std::vector<Ref<Transform>> targetDestinations;
    /// Holds the insects that are out. Its socket takes those that are caught.
    Ref<Transform> parentTransform;
    Ref<Actions::ActionTransform> actionTransform;
    Ref<Actions::ActionBaseAnimator> animator;
    /// At the end of the way forward, otherwise of the way back.
    bool triggerOnExecute = true;
    /// The templates of those that are not out.
    std::vector<Ref<Kr20Insect>> availableInsects;
    bool firstStart = true;

    WIRED void SpawnInsect();
    /// One that was caught may come out again.
    void TakeBack(Kr20Insect& kind);
    /// Also after something else has changed what lies in the socket. What was caught stands for all that are in.
    WIRED void ShowWhoIsIn();

    void OnStart() override;

private:
    Kr20Insect* GetRandomInsect() const;
};

}  // namespace Framework::Custom
