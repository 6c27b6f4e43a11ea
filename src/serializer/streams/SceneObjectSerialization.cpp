/*
 * Saves and restores scene objects and both kinds of transform with hand-written routines. A scene
 * object writes what differs from the usual state and then its transform; a transform writes its
 * children and its place. Reading follows the same path downwards: the object brings in its
 * transform, which fetches its children and hangs them under itself. The routines share no state
 * but the tree they are given, and Register enters them as pairs whose field numbers and order
 * have to match.
 */
#include "serializer/streams/SceneObjectSerialization.h"

#include "engine/core/GameObject.h"
#include "engine/ui/RectTransform.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

// Scene objects -----------------------------------------------------------------------------------------------------

enum SceneObjectField { kTag = 2, kInactive = 3, kHideFlags = 4, kLayer = 5, kStatic = 6, kTransform = 7 };

// Usual values cost no bytes: an active, untagged object on layer 0 without flags writes its
// transform alone. Reading leaves such fields untouched, so this relies on a new object starting
// with the same values.
void SerializeGameObject(Object& object, SerializationTree& tree, const SerializationData&) {
    auto& self = static_cast<GameObject&>(object);
    SerializationWriter& writer = tree.writer;
    if (self.GetTag() != "Untagged") writer.WriteStringField(kTag, self.GetTag());
    // The field's presence is the whole message, so it carries no value.
    if (!self.IsActiveSelf()) writer.WriteEmptyField(kInactive);
    if (self.hideFlags) writer.WriteIntField(kHideFlags, self.hideFlags);
    // One byte holds the layer, so it has to lie between 0 and 255.
    if (self.GetLayer()) writer.WriteByteField(kLayer, static_cast<uint8_t>(self.GetLayer()));
    if (self.IsStatic()) writer.WriteBoolField(kStatic, true);
    // Comes last, so the object's own fields are already set when reading reaches the transform
    // and goes on into the children.
    tree.SerializeObject(kTransform, &self.GetTransform());
}

void DeserializeGameObject(Object& object, DeserializationTree& tree, int32_t end, const SerializationData&) {
    auto& self = static_cast<GameObject&>(object);
    // Stays true unless the record holds the inactive mark, because active objects are saved
    // without one.
    bool wasActive = true;
    SerializationReader& reader = tree.reader;
    while (reader.InObject(end)) {
        switch (reader.ReadInt()) {
            case kTag:
                self.SetTag(reader.ReadStringField());
                break;
            case kInactive:
                // The mark has no value to use, but the reader still has to be moved past it.
                reader.IgnoreField();
                wasActive = false;
                break;
            case kHideFlags:
                self.hideFlags = reader.ReadIntField();
                break;
            case kLayer:
                self.SetLayer(reader.ReadByteField());
                break;
            case kStatic:
                self.SetStatic(reader.ReadBoolField());
                break;
            case kTransform:
                // The result is not needed: the transform belongs to this object, and the call is
                // made to have it read now, children included.
                tree.DeserializeObject(DeserializeLoadFlags::DependencyLoad | DeserializeLoadFlags::ForceLoad);
                break;
            default:
                // Skipping unknown numbers keeps the reader in step, so a record with further
                // fields can still be read.
                reader.IgnoreField();
        }
    }
    // Waking waits for the end of the load, when the objects and components around this one are
    // there too. An object saved as inactive is not handed over at all.
    if (wasActive) tree.WakeWhenCompleted(self);
}

/// Nothing that play makes lies deeper, and the engine walks through trees by calls inside calls.
constexpr int kDeepestTree = 1000;

/// Long chains are read from the top in pieces, so each piece knows how deep it lies.
bool IsTooDeep(const Transform& transform, DeserializationTree& tree) {
    // Counts the transform itself and its parents, so 999 parents give 1000 and pass, while 1000
    // parents give 1001 and are refused. The loop stops at 1001, which also bounds the cost on a
    // very long chain.
    int depth = 0;
    for (const Transform* t = &transform; t && depth <= kDeepestTree; t = t->GetParent()) ++depth;
    if (depth > kDeepestTree) tree.Refuse("Saved objects lie too deep inside each other");
    return depth > kDeepestTree;
}

// Transforms: no field records, only the children's identifiers and the place ---------------------------------------

void SerializeTransform(Object& object, SerializationTree& tree, const SerializationData&) {
    auto& self = static_cast<Transform&>(object);
    SerializationWriter& writer = tree.writer;
    // The count goes first because nothing else tells the reader where the identifiers end. Two
    // children make three integers before the position.
    writer.WriteInt(self.GetChildCount());
    for (Transform* child : self.GetChildren())
        writer.WriteInt(tree.GetAssetDatabase().GetIdentifier(child->GetInstanceId()));
    // These values carry no field numbers, so position, scale and rotation have to be read in
    // exactly this order.
    writer.WriteVector3(self.GetLocalPosition());
    writer.WriteVector3(self.GetLocalScale());
    writer.WriteQuaternion(self.GetLocalRotation());
}

void DeserializeTransform(Object& object, DeserializationTree& tree, int32_t, const SerializationData&) {
    auto& self = static_cast<Transform&>(object);
    // Checked before any child is fetched, because each child's record may be read inside this
    // call and go one level deeper.
    if (IsTooDeep(self, tree)) return;
    SerializationReader& reader = tree.reader;
    const int32_t count = reader.ReadInt();
    // The count comes from the stream, so it is checked, at 4 bytes for each identifier, before
    // the loop relies on it.
    reader.CheckCount(count, 4);
    for (int32_t i = 0; i < count; ++i) {
        // A child that is missing or is no transform is passed over. Its identifier has been read
        // by then, so the next one is still found in the right place.
        auto* child = Cast<Transform>(tree.GetObjectDependency(
            reader.ReadInt(), DeserializeLoadFlags::DependencyLoad | DeserializeLoadFlags::ForceLoad));
        // This transform gets its own place only after the loop. Keeping the child's local values
        // makes the result independent of that order; keeping its place in the world would bend
        // them to a parent not yet set.
        if (child) child->SetParent(&self, Keep::LocalPlacement);
    }
    self.SetLocalPosition(reader.ReadVector3());
    self.SetLocalScale(reader.ReadVector3());
    self.SetLocalRotation(reader.ReadQuaternion());
}

// Rectangle transforms ----------------------------------------------------------------------------------------------

enum RectField {
    // These numbers are stored in the stream. From kPosition they count up by one, so kScale is 2
    // and kOffsetMax is 11; a new name in between would shift those after it and make saved
    // records read wrongly.
    kChildObjects = -1,
    kChildTransforms = -2,
    kPosition = 1,
    kScale,
    kRotation,
    kAnchorMax,
    kAnchorMin,
    kAnchoredPosition3D,
    kAnchoredPosition,
    kSizeDelta,
    kPivot,
    kOffsetMin,
    kOffsetMax
};

void SerializeRectTransform(Object& object, SerializationTree& tree, const SerializationData&) {
    auto& self = static_cast<RectTransform&>(object);
    // Both lists get one entry for each child in the same order, with null in the second for a
    // plain transform.
    std::vector<Object*> objects, transforms;
    for (Transform* child : self.GetChildren()) {
        objects.push_back(&child->GetGameObject());
        // A plain transform among them is found through its object.
        transforms.push_back(Cast<RectTransform>(child));
    }
    SerializationWriter& writer = tree.writer;
    tree.SerializeListObject(kChildObjects, objects);
    tree.SerializeListObject(kChildTransforms, transforms);
    // Reading applies the fields in the order written here, so where two of them describe the same
    // place or edge, the later one has the last word.
    writer.WriteVector3Field(kPosition, self.GetLocalPosition());
    writer.WriteVector3Field(kScale, self.GetLocalScale());
    writer.WriteQuaternionField(kRotation, self.GetLocalRotation());
    writer.WriteVector2Field(kAnchorMax, self.GetAnchorMax());
    writer.WriteVector2Field(kAnchorMin, self.GetAnchorMin());
    writer.WriteVector3Field(kAnchoredPosition3D, self.GetAnchoredPosition3D());
    writer.WriteVector2Field(kAnchoredPosition, self.GetAnchoredPosition());
    writer.WriteVector2Field(kSizeDelta, self.GetSizeDelta());
    writer.WriteVector2Field(kPivot, self.GetPivot());
    writer.WriteVector2Field(kOffsetMin, self.GetOffsetMin());
    writer.WriteVector2Field(kOffsetMax, self.GetOffsetMax());
}

void DeserializeRectTransform(Object& object, DeserializationTree& tree, int32_t end, const SerializationData&) {
    auto& self = static_cast<RectTransform&>(object);
    if (IsTooDeep(self, tree)) return;
    SerializationReader& reader = tree.reader;
    // Filled by one field but used only after the loop, when this rectangle has all its values.
    // Without that field it stays empty and no child is attached.
    std::vector<Object*> children;
    while (reader.InObject(end)) {
        switch (reader.ReadInt()) {
            case kChildObjects:
                children = tree.DeserializeListObject(DeserializeLoadFlags::DependencyLoad);
                break;
            case kChildTransforms:
                // Called to have the transforms loaded; the list itself is dropped, since children
                // are attached through their scene objects.
                tree.DeserializeListObject(DeserializeLoadFlags::DependencyLoad);
                break;
            case kPosition:
                self.SetLocalPosition(reader.ReadVector3Field());
                break;
            case kScale:
                self.SetLocalScale(reader.ReadVector3Field());
                break;
            case kRotation:
                self.SetLocalRotation(reader.ReadQuaternionField());
                break;
            case kAnchorMax:
                self.SetAnchorMax(reader.ReadVector2Field());
                break;
            case kAnchorMin:
                self.SetAnchorMin(reader.ReadVector2Field());
                break;
            case kAnchoredPosition3D:
                self.SetAnchoredPosition3D(reader.ReadVector3Field());
                break;
            case kAnchoredPosition:
                self.SetAnchoredPosition(reader.ReadVector2Field());
                break;
            case kSizeDelta:
                self.SetSizeDelta(reader.ReadVector2Field());
                break;
            case kPivot:
                self.SetPivot(reader.ReadVector2Field());
                break;
            case kOffsetMin:
                self.SetOffsetMin(reader.ReadVector2Field());
                break;
            case kOffsetMax:
                self.SetOffsetMax(reader.ReadVector2Field());
                break;
            default:
                reader.IgnoreField();
        }
    }
    // Anchors say where a child hangs, so it keeps its own values whatever size its parent has by now.
    for (Object* child : children)
        if (auto* sceneObject = Cast<GameObject>(child))
            sceneObject->GetTransform().SetParent(&self, Keep::LocalPlacement);
}

}  // namespace

// Has to run after the providers are added, as a registration without a fitting provider throws,
// and before classes are entered from their tables, which passes over types that have an entry.
void SceneObjectSerialization::Register() {
    SerializationMappings::RegisterObjectSerializeDeserializeMethods(&SerializeGameObject, &DeserializeGameObject,
                                                                     TypeOf<GameObject>());
    SerializationMappings::RegisterObjectSerializeDeserializeMethods(&SerializeTransform, &DeserializeTransform,
                                                                     TypeOf<Transform>());
    // Entries are found by the exact type, so a rectangle transform would not fall back on the
    // pair for plain ones.
    SerializationMappings::RegisterObjectSerializeDeserializeMethods(&SerializeRectTransform, &DeserializeRectTransform,
                                                                     TypeOf<RectTransform>());
}

}  // namespace FastSerializer
