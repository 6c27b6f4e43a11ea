#pragma once

#include "framework/core/Tags.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A board for photographs: each one that is hung up gets a pin, which goes when it is taken off. What hangs there stays,
/// also if it would have vanished by itself.
class PhotoPinSpawner : public Behaviour {
public:
    struct RECORD PaperPinData {
        Ref<GameObject> pin;
        Ref<SocketHandlerBase> socketHandlerBase;
    };

    std::vector<Ref<GameObject>> pinPrefabs;
    /// Hangs everything up anew when the room opens.
    bool discardOnAwake = true;
    std::vector<PaperPinData> photoPinPairs;

    void ReceiveAllPhotos();

    void OnCreate() override;
    void OnStart() override;

private:
    void HandleReceived(SocketBase*, SocketHandlerBase* photo);
    void HandleRemoved(SocketBase*, SocketHandlerBase* photo) { DestroyPin(photo); }
    void SpawnNewPin(Ref<SocketHandlerBase> photo);
    void DestroyPin(const SocketHandlerBase* photo);
    bool HasPin(const SocketHandlerBase* photo) const;

    Ref<Socket> _photoFrameSocket;
};

}  // namespace Framework::Custom
