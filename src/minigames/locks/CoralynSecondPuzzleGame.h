#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A picture that lacks some pieces. A key brings one into the chest (`CoralynSecondPuzzleKeys`), and the child carries it
/// to its place. Let go elsewhere on the board, it flies back. Once the clouds, the shells and the roses are complete, the
/// picture shines and two doors open before a way out.
///
/// Each piece is named like its place, and each name contains one of the three themes.
class CoralynSecondPuzzleGame : public Behaviour, public IComeToRest {
public:
    struct RECORD TargetWithName {
        std::string placeName;
        Ref<Transform> targetPlace;
        bool hasAccepted = false;
    };

    /// A hint, taken back when a piece has found its place.
    Ref<ActionTransform> hand;
    /// The board. It leaves things where they are let go.
    Ref<Socket> puzzleSocket;
    Ref<Socket> chestSocket;
    Ref<SpriteRenderer> doneWallpaper;
    Ref<ActionTransform> leftCharacterDoor, rightCharacterDoor;
    /// Its first box can be touched once the doors are open.
    Ref<ActionTransform> teleporter;
    /// Whether a key would bring something.
    bool chestSocketCanAccept = true;
    std::vector<TargetWithName> places;
    bool skyladDone = false, coralynDone = false, rosehallDone = false;
    /// Played where a piece has come into its place.
    Ref<ParticleSystemEntity> puzzlePower;

    /// None where no place has that name.
    TargetWithName* GetTarget(const std::string& name);
    Transform* GetTransformByName(const std::string& name);
    static bool CheckIfClose(Vector3 placePosition, Vector3 pointerUpPosition);
    /// Whether all places of the theme have their pieces, and there are any.
    bool CheckPuzzles(const std::string& theme) const;
    /// Back into the chest.
    void FlyPuzzle(Draggable& piece, Vector3 endPosition);
    void FadeIn();

    /// Nothing is saved in the air, and no picture half pale.
    void ComeToRest() override;
    void OnStart() override;

private:
    void Received(SocketBase* socket, SocketHandlerBase* item);
    void Place(Draggable& piece, TargetWithName& place);
    void FinishTheme(const char* theme, bool& done) const;
    void Finish();
    void Land();

    Ref<Draggable> _flying;
    Tween _flight, _fade;
};

}  // namespace Framework::Custom
