/*
 * Builds a hose at start as a chain of hinged bodies and draws a straight line from each piece to
 * the next, the last one to the end that a finger takes. Setup creates the pieces, decides which
 * bodies hang and which are held, and then joins them. From there physics moves the chain, while
 * Taken and LetGo switch an end between kinematic and dynamic. _isInZone decides whether an end
 * that is let go snaps to ropeEndSnapTransform or follows its own setting.
 */
#include "gadgets/water/Hose.h"

#include "engine/core/Time.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/HingeJoint2D.h"
#include "framework/core/Debug.h"
#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightLine.h"

namespace Framework::Custom {
namespace {
constexpr float kFirstClamp = 0.1f;  // seconds
constexpr float kHighestPiece = 10;
constexpr int kRoundedBends = 5;
constexpr float kPieceRadius = 0.1f;
}  // namespace

void Hose::OnStart() {
    _lineEndClickable = ListenTo(lineStartEnd.lineEnd.Get());
    // The start is listened to only if the end has a Clickable and both ends are free. Otherwise
    // _lineStartClickable stays null, and GetEnd takes every touch for the end.
    if (_lineEndClickable && type == RopeTypes::Free_To_Free)
        _lineStartClickable = ListenTo(lineStartEnd.lineStart.Get());
    Setup();
}

Clickable* Hose::ListenTo(GameObject* end) {
    auto* touched = end ? end->GetComponent<Clickable>() : nullptr;
    if (!touched) {
        Debug::LogWarning(GetType().fullName + " Requires a clickable in " + (end ? end->ToText() : "null"), this);
        return nullptr;
    }
    touched->onPointerDown.Add(this, &Hose::Taken);
    touched->onPointerUp.Add(this, &Hose::LetGo);
    return touched;
}

// The chain ----------------------------------------------------------------------------------------------------------

void Hose::Setup() {
    auto getBody = [](const Ref<GameObject>& end) { return end ? end->GetComponent<Rigidbody2D>() : nullptr; };
    _lineEndRigidBody = getBody(lineStartEnd.lineEnd);
    if (segments < 1 || !_lineEndRigidBody) return;
    for (int i = 0; i < segments; ++i) CreateSegment(i);
    if (type == RopeTypes::Free_To_Lock) {
        // The first piece is the fixed start here: kinematic, it isn't pulled along by the chain,
        // and the rest hangs from it.
        _lineStartRigidBody = _lineConnections.front()->GetComponent<Rigidbody2D>();
        _lineStartRigidBody->SetBodyType(BodyType::Kinematic);
    } else {
        _lineStartRigidBody = getBody(lineStartEnd.lineStart);
        if (_lineStartRigidBody) _lineStartRigidBody->SetBodyType(BodyType::Dynamic);
    }
    _lineEndRigidBody->SetBodyType(BodyType::Dynamic);
    Connect();
    if (clampSegmentsBelowMinY) CallRepeatedly(&Hose::ClampLinesBelowMininumY, kFirstClamp, Clock::kFixedStep);
    if (!snapToSocketOnStart) return;
    // Set by hand, as SetRigidbodyToDefault does nothing outside a zone. It must follow the switch
    // to dynamic above, which would undo the snap. With a snap transform, the enter events are
    // raised at start, too.
    _isInZone = true;
    SetRigidbodyToDefault(*_lineEndRigidBody);
}

void Hose::CreateSegment(int index) {
    GameObject& piece = GameObject::Create("Joint" + std::to_string(index), &GetTransform());
    piece.hideFlags = HideFlags::DontSave;
    // The next piece hangs from its upper end. Upright, they would all stand on each other like a pole.
    piece.GetTransform().SetLocalAngle(180);
    auto& body = piece.AddComponent<Rigidbody2D>();
    body.SetInterpolation(BodyInterpolation::Interpolate);
    body.SetDetection(BodyDetection::Continuous);
    body.SetDrag(LinearDrag);
    body.SetMass(Mass);
    body.SetGravityScale(GravityScale);
    body.SetAngularDrag(AngDrag);
    // A body without any shape can't turn.
    auto& shape = piece.AddComponent<CircleCollider2D>();
    shape.SetTrigger(true);
    shape.SetRadius(kPieceRadius);
    auto& hinge = piece.AddComponent<HingeJoint2D>();
    // Connect sets the anchors itself. Worked out automatically, they would follow from where the
    // pieces stand now, which is all on one spot.
    hinge.SetAutoConfigureConnectedAnchor(false);
    hinge.SetConnectedAnchor({});
    auto& line = piece.AddComponent<LineRenderer>();
    SetupLinerenderer(line);
    auto* environment = FindManager<EnvironmentManager>();
    if (environment) piece.AddComponent<FlatLight::FlatLightLine>().Init(&environment->flatLightManager);
    _lineConnections.push_back(&piece);
    _lineRenderers.push_back(&line);
}

void Hose::SetupLinerenderer(LineRenderer& line) {
    line.SetPositions({{}, {}});
    if (segmentMaterial) line.SetSharedMaterial(segmentMaterial);
    if (segmentTexture) line.GetMaterial().SetMainTexture(segmentTexture);
    line.SetSortingLayerId(SortingLayers::Interactive);
    line.SetSortingOrder(hoseSortingOrder);
    line.SetWidth(ropeWidth, ropeWidth);
    line.SetCapVertices(kRoundedBends);
    line.SetStartColor(ropeColor);
    line.SetEndColor(ropeColor);
}

// Links each piece to the one before it, and the end to the last piece. Pieces 0 and 1 share a
// point, since the anchor is moved along the previous piece only from piece 2 on. With 5 segments
// and a distance of 0.5, the connected anchors add up to 3 times 0.5, or 1.5, from the first piece
// to the last.
void Hose::Connect() {
    auto connect = [](GameObject& object, Rigidbody2D* to) {
        auto* hinge = object.GetComponent<HingeJoint2D>();
        if (hinge) hinge->SetConnectedBody(to);
        return hinge;
    };
    if (type == RopeTypes::Free_To_Free) connect(*_lineConnections.front(), _lineStartRigidBody.Get());
    for (int i = 1; i < segments; ++i) {
        auto* hinge = connect(*_lineConnections[i], _lineConnections[i - 1]->GetComponent<Rigidbody2D>());
        if (i > 1) hinge->SetConnectedAnchor({0, distanceBetweenJoints});
    }
    connect(_lineEndRigidBody->GetGameObject(), _lineConnections.back()->GetComponent<Rigidbody2D>());
}

void Hose::OnUpdate() {
    for (size_t i = 0; i < _lineRenderers.size(); ++i) {
        const Ref<GameObject>& next = i + 1 < _lineConnections.size() ? _lineConnections[i + 1] : lineStartEnd.lineEnd;
        if (!_lineRenderers[i] || !next) continue;
        _lineRenderers[i]->SetPosition(0, _lineRenderers[i]->GetTransform().GetPosition());
        _lineRenderers[i]->SetPosition(1, next->GetTransform().GetPosition());
    }
}

// Lifts what sank below minYPosition and lowers what rose above kHighestPiece. std::clamp needs
// minYPosition to be at most 10. With a minimum of 0.5, a piece at 0.2 goes to 0.5 and loses its
// vertical speed, but keeps its sideways speed.
void Hose::ClampLinesBelowMininumY() {
    const auto clamp = [this](Rigidbody2D& body) {
        const Vector3 place = body.GetTransform().GetPosition();
        const float y = std::clamp(place.y, minYPosition, kHighestPiece);
        if (y == place.y) return;
        body.GetTransform().SetPosition({place.x, y});
        // Otherwise it goes on falling, and the hose writhes on the ground.
        body.SetVelocity({body.GetVelocity().x, 0});
    };
    // The first two pieces and the last one are left alone: with 6 segments this handles 2, 3 and
    // 4, with 3 or fewer none.
    for (int i = 2; i < segments - 1; ++i) clamp(*_lineConnections[i]->GetComponent<Rigidbody2D>());
    // An end that hangs free comes to lie there, too.
    if (_lineEndRigidBody && _lineEndRigidBody->GetBodyType() == BodyType::Dynamic) clamp(*_lineEndRigidBody);
}

// Its ends -----------------------------------------------------------------------------------------------------------

void Hose::isInZoneSetup(bool zone, Transform* transform) {
    ropeEndSnapTransform = transform;
    _isInZone = zone;
}

// Anything that isn't the start's Clickable counts as the end. The result is null if that end has
// no body.
Rigidbody2D* Hose::GetEnd(const IInput* touched, bool& staysInAir) const {
    const bool isStart = _lineStartClickable && _lineStartClickable.Get() == touched;
    staysInAir = isStart ? lineStartEnd.setLineStartAsKinematic : lineStartEnd.setLineEndAsKinematic;
    return isStart ? _lineStartRigidBody.Get() : _lineEndRigidBody.Get();
}

void Hose::Taken(DownInputData data) {
    bool staysInAir = false;
    Rigidbody2D* body = GetEnd(data.target, staysInAir);
    if (!body) return;
    body->SetBodyType(BodyType::Kinematic);
    body->SetVelocity({});
    // The exit is told only for the end, and only in the zone. _isInZone stays set, so an end let
    // go again without leaving snaps back.
    if (!_isInZone || body != _lineEndRigidBody.Get()) return;
    snapToSocketOnStart = false;
    OnHoseHoldZoneExit.Invoke();
    OnHoldZoneExit();
}

void Hose::LetGo(UpInputData data) {
    bool staysInAir = false;
    Rigidbody2D* body = GetEnd(data.target, staysInAir);
    if (!body) return;
    // First the usual state outside a zone; inside one, the next call overrides it with kinematic.
    body->SetBodyType(staysInAir ? BodyType::Kinematic : BodyType::Dynamic);
    SetRigidbodyToDefault(*body);
}

void Hose::SetRigidbodyToDefault(Rigidbody2D& body) {
    if (!_isInZone || !ropeEndSnapTransform) return;
    body.SetBodyType(BodyType::Kinematic);
    body.SetVelocity({});
    body.GetTransform().SetPosition(ropeEndSnapTransform->GetPosition());
    body.GetTransform().SetLocalScale(Vector3::one);
    if (&body == _lineEndRigidBody.Get()) snapToSocketOnStart = true;
    OnHoseHoldZoneEnter.Invoke();
    OnHoldZoneEnter();
}

}  // namespace Framework::Custom
