#pragma once

#include "engine/audio/AudioClip.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/Zone.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A workbench where rubbish becomes toys. While a piece lies in its socket, it counts the tools that are brought. Those
/// of a recipe make a toy of the piece; any others are put aside with an uh-oh.
class RecyclingManufacture : public Behaviour {
public:
    struct RECORD Tutorial {
        /// A template for each kind of rubbish.
        std::vector<Ref<GameObject>> finalProducts;
        /// Their places in `toolsKeys`.
        std::vector<int32_t> toolsIndexes;
    };
    struct RECORD ManufactureTutorials {
        std::vector<Tutorial> tutorialsByFinalProducts;
    };

    Ref<Socket> recyclablesSocket;
    /// Where tools are brought.
    Ref<Zone> toolsZone;
    // What is what.
    std::vector<Ref<KeyTag>> recyclableKeys, toolsKeys;
    ManufactureTutorials tutorial;
    /// So many tools are waited for.
    int32_t minNumberOfTools = 2;
    // Seconds in which no other tool counts, and until the toy is made.
    float zoneCoolDown = 1, timeToRecicleItem = 3;
    /// Seen when the work begins.
    Ref<ParticleSystemEntity> recycleItemEntity;
    // A toy is made, the work begins, these tools are of no use.
    Ref<AudioClip> recycleItemClip, goodToolClip, badToolClip;

    void OnStart() override;

private:
    void ItemReceived(SocketBase*, SocketHandlerBase* item);
    void ItemRemoved(SocketBase*, SocketHandlerBase* item);
    void ToolBrought(ZoneEventData&, DraggableEventData& tool);
    void ResetZoneCooling() { _isZoneCooling = false; }
    void TryRecipe();
    GameObject* FindToy() const;
    void SpawnRecycledItem();
    void ResetMachine();

    SAVED int32_t _recyclableObjectIndex = -1;  // of an unknown kind
    SAVED Ref<Draggable> _currentRecyclableItem;
    Ref<GameObject> _toyToSpawn;
    std::vector<int32_t> _toolsIndexList;
    bool _isZoneCooling = false, _isToySpawning = false;
};

}  // namespace Framework::Custom
