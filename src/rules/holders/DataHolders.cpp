/*
 * Holds the condition words for six kinds of holder and the methods that go beyond DataHolderBase.
 * The words read through GetValue, so checking a condition moves the holder's `currentIndex` and
 * tells ValueRequested. Most methods below work on `values` directly and leave that place alone.
 * Those that change numbers or pick a true flag tell ValueChanged, while switching flags and
 * handling transforms tell no holder event.
 */
#include "rules/holders/DataHolders.h"

#include "engine/core/Text.h"
#include "framework/extensions/ValueExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

// Their values in conditions. The last word of the line is the place.
static const ConditionWord holderWords[] = {
    {"dataholder_keytag",
     [](DataHolderKeyTag& holder, int32_t index) {
         // Null stands for a place outside the list as well as for an empty one; either way the
         // condition gets no value instead of an empty name.
         const KeyTag* tag = holder.GetValue(index);
         return tag ? std::optional(tag->GetName()) : std::nullopt;
     }},
    {"dataholder_string", [](DataHolderString& holder, int32_t index) { return holder.GetValue(index); }},
    {"dataholder_color", [](DataHolderColor& holder, int32_t index) { return holder.GetValue(index); }},
    {"dataholder_int", [](DataHolderInt& holder, int32_t index) { return holder.GetValue(index); }},
    {"dataholder_float", [](DataHolderFloat& holder, int32_t index) { return holder.GetValue(index); }},
    {"dataholder_bool", [](DataHolderBool& holder, int32_t index) { return holder.GetValue(index); }},
};

// The last argument is taken for the callers' sake and not read.
void DataHolderAudio::PlayAudio(AudioClip* clip, float volume, bool is3D, bool) {
    auto* sounds = FindManager<SoundManager>();
    if (clip && sounds) sounds->Play(clip, volume, 0, false, is3D, &GetTransform());
}

// An empty place inside the list passes null on, which PlayAudio ignores.
void DataHolderAudio::Play(int32_t index, float volume, bool is3D, bool lockIt) {
    if (IsInside(index)) PlayAudio(values[index].Get(), volume, is3D, lockIt);
}

void DataHolderBool::SetOneRandomTrue() {
    if (values.empty()) return;
    // PickIndex needs a list that isn't empty, hence the return above.
    const int32_t chosen = PickIndex();
    for (size_t i = 0; i < values.size(); ++i) values[i] = static_cast<int32_t>(i) == chosen;
    ValueChanged.Invoke();
}

// An index outside the list changes nothing unless `all` is set.
void DataHolderBool::SwitchValue(int32_t index, bool all) {
    if (all)
        for (Flag& value : values) value = !value;
    else if (IsInside(index))
        values[index] = !values[index];
}

bool DataHolderColor::ValueExists(Color value) {
    return std::any_of(values.begin(), values.end(), [&](Color held) { return Compare(held, value); });
}

// An increment of 0 is no change, so nobody is told.
void DataHolderInt::IncrementValue(int32_t index, int32_t increment) {
    if (!IsInside(index) || !increment) return;
    values[index] += increment;
    ValueChanged.Invoke();
}

// Listeners run inside IncrementValue, before the range is applied, and aren't told again
// afterwards. From 3, with a range of 0 to 3 and a step of 2, they can read 5; then Clamp leaves
// 3, Loop 0 and PingPong 3. An increment of 0 returns at once, even if the number lies outside its
// range.
void DataHolderInt::IncrementAndClampValue(int32_t index, int32_t increment, int32_t clampMin, int32_t clampMax,
                                           ClampType clampType) {
    if (!IsInside(index) || !increment) return;
    // The bounds may come in either order, and std::clamp needs them sorted.
    const auto [min, max] = std::minmax(clampMin, clampMax);
    // With a range of 5 to 5 and a step of 2, listeners meet 7 and the number ends as 5.
    if (min == max) values[index] = min;
    IncrementValue(index, increment);
    if (!IsInside(index)) return;  // whoever was told may have removed it
    // Taken only after the listeners have run, since a change to the list could leave an earlier
    // reference dangling.
    int32_t& value = values[index];
    switch (clampType) {
        case ClampType::Clamp:
            value = std::clamp(value, min, max);
            break;
        case ClampType::Loop:
            // What went beyond is dropped: in 0 to 3 both 4 and 6 become 0, and -1 becomes 3.
            if (value > max) value = min;
            if (value < min) value = max;
            break;
        case ClampType::PingPong:
            // A number that has gone too far walks back by as much as it was beyond, which leads to the end it crossed.
            if (value >= min && value <= max) break;
            // Must be read before the clamp, which wipes out the side it left by. In 0 to 3, 4
            // gives -1 and the number 3, while -2 gives 1 and the number 0.
            direction = value > max ? -1 : 1;
            value = std::clamp(value, min, max);
            break;
    }
}

bool DataHolderString::ValueExists(std::string value, bool) {
    return std::any_of(values.begin(), values.end(),
                       [&](const std::string& held) { return ContainsIgnoringCase(held, value); });
}

// Skips empty references, and objects whose own switch already stands right.
static void SetActiveIfDifferent(const Ref<Transform>& transform, bool active) {
    if (transform && transform->GetGameObject().IsActiveSelf() != active) transform->GetGameObject().SetActive(active);
}

void DataHolderTransform::SetActive(int32_t index, bool active) {
    if (Transform* transform = At(index)) transform->GetGameObject().SetActive(active);
}

// If the place is empty or outside the list, the others are left alone too.
void DataHolderTransform::SetActiveExclusive(int32_t index, bool active) {
    if (!At(index)) return;
    const std::vector<Ref<Transform>> all = values;
    for (size_t i = 0; i < all.size(); ++i) SetActiveIfDifferent(all[i], (static_cast<int32_t>(i) == index) == active);
}

// The list of filled places keeps their original indices, so the answer fits `values` directly.
int32_t DataHolderTransform::PickObject() const {
    std::vector<int32_t> present;
    for (int32_t i = 0; IsInside(i); ++i)
        if (values[i]) present.push_back(i);
    return present.empty() ? -1 : World::Get().random.Pick(present);
}

void DataHolderTransform::SetActiveRandom(bool active) {
    // The pick may fall on an object that is already in the wanted state, and then nothing
    // changes.
    if (const int32_t index = PickObject(); index >= 0) SetActiveIfDifferent(values[index], active);
}

void DataHolderTransform::SetActiveRandomExclusive(bool active) { SetActiveExclusive(PickObject(), active); }

void DataHolderTransform::SetPosition(int32_t index, Vector2 position, bool local) {
    Transform* transform = At(index);
    if (!transform) return;
    if (local)
        transform->SetLocalPosition(position);
    else
        transform->SetPosition(position);
}

void DataHolderTransform::SetRotation(int32_t index, float rotation, bool local) {
    Transform* transform = At(index);
    if (!transform) return;
    if (local)
        transform->SetLocalAngle(rotation);
    else
        transform->SetAngle(rotation);
}

// Sets the scale outright and doesn't multiply the present one.
void DataHolderTransform::SetUniformScale(int32_t index, float scale) {
    if (Transform* transform = At(index)) transform->SetLocalScale({scale, scale, scale});
}

void DataHolderTransform::SetFreeScale(int32_t index, Vector2 scale, bool) {
    if (Transform* transform = At(index)) transform->SetLocalScale({scale.x, scale.y, 1});
}

// Only x and y count, so objects at different depths can be at distance 0.
float DataHolderVector2::GetDistance(Vector2 point, const Transform* from) const {
    const Vector3 place = (from ? *from : GetTransform()).GetPosition();
    return (Vector2(place.x, place.y) - point).Length();
}

// The index is checked first, so a place outside the list answers false without being read.
bool DataHolderVector2::IsInRange(int32_t index, float range, Transform* transform) {
    return IsInside(index) && GetDistance(values[index], transform) <= range;
}

Vector2 DataHolderVector2::GetFurthest(Transform* transform) {
    Vector2 furthest;
    // Starting from 0 means that an empty list, or points that all lie exactly at the place, give
    // the default Vector2.
    float distance = 0;
    for (Vector2 point : values)
        if (const float length = GetDistance(point, transform); length > distance) {
            furthest = point;
            distance = length;
        }
    return furthest;
}

Vector2 DataHolderVector2::GetClosest(Transform* transform) {
    // min_element would answer the end of an empty list, which must not be read. Of equally near
    // points it gives the first.
    if (values.empty()) return {};
    return *std::min_element(values.begin(), values.end(), [&](Vector2 a, Vector2 b) {
        return GetDistance(a, transform) < GetDistance(b, transform);
    });
}

}  // namespace Framework::Actions
