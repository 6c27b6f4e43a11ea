#pragma once

#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/Material.h"
#include "engine/physics/Rigidbody2D.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The two ends of a hose, and whether each hangs in the air where it is let go.
struct RECORD LineEndStart {
    Ref<GameObject> lineStart;
    bool setLineStartAsKinematic = false;
    Ref<GameObject> lineEnd;
    bool setLineEndAsKinematic = false;
};

/// A hose, or a rope: a chain of short pieces that hang from each other, drawn as one line. A finger takes its end, and
/// let go in a hold zone that stays there.
///
/// The ends need a body and a `Clickable`, the last one a `HingeJoint2D` too. Whatever moves an end with the finger
/// stands beside them, such as an `ObjectDrag`.
class Hose : public Behaviour {
public:
    enum class RopeTypes {
        Free_To_Free = 0,  // a finger may take both ends
        Free_To_Lock = 1   // it begins at its own object, and only the end can be taken
    };

    LineEndStart lineStartEnd;
    RopeTypes type = RopeTypes::Free_To_Free;
    /// Its end is in the hold zone when the room is entered. It keeps this up by itself.
    bool snapToSocketOnStart = false;
    // Keeps the pieces in the middle above the ground, and an end that hangs free.
    bool clampSegmentsBelowMinY = false;
    float minYPosition = 0.5f;
    int32_t segments = 0;
    float distanceBetweenJoints = 0;
    float ropeWidth = 0.5f;
    Color ropeColor;
    /// Where an end stays that is let go in the hold zone.
    Ref<Transform> ropeEndSnapTransform;
    Ref<Material> segmentMaterial;
    Ref<Texture> segmentTexture;
    // Of each piece.
    float Mass = 1;
    float LinearDrag = 1;
    float AngDrag = 0.02f;
    float GravityScale = 1;
    int32_t hoseSortingOrder = 0;
    // An end comes to stay in the hold zone, or is taken out of it: told first to designers, then in code.
    FrameworkEvent OnHoseHoldZoneEnter, OnHoseHoldZoneExit;
    Event<> OnHoldZoneEnter, OnHoldZoneExit;

    /// Whether an end would stay if it was let go now.
    WIRED void SetIsInZone(bool isInZone) { _isInZone = isInZone; }
    WIRED void isInZoneSetup(bool zone, Transform* transform);

    void OnStart() override;
    void OnUpdate() override;

private:
    Clickable* ListenTo(GameObject* end);
    void Setup();
    void CreateSegment(int index);
    void SetupLinerenderer(LineRenderer& line);
    void Connect();
    void ClampLinesBelowMininumY();
    void SetRigidbodyToDefault(Rigidbody2D& body);
    Rigidbody2D* GetEnd(const IInput* touched, bool& staysInAir) const;
    void Taken(DownInputData data);
    void LetGo(UpInputData data);

    std::vector<Ref<GameObject>> _lineConnections;
    std::vector<Ref<LineRenderer>> _lineRenderers;
    Ref<Rigidbody2D> _lineStartRigidBody, _lineEndRigidBody;
    Ref<Clickable> _lineStartClickable, _lineEndClickable;
    bool _isInZone = false;
};

}  // namespace Framework::Custom
