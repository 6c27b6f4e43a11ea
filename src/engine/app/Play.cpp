#include "engine/app/Play.h"

#include <fstream>
#include <regex>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider2D.h"
#include "engine/tween/Ease.h"
#include "engine/ui/RectTransformExtension.h"

namespace Engine {
namespace {

/// What a line of the text asks for can't be done, or is not so.
struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::vector<std::string> Split(const std::string& text, const std::string& separator) {
    std::vector<std::string> parts;
    size_t start = 0;
    for (size_t end; (end = text.find(separator, start)) != std::string::npos; start = end + separator.size())
        parts.push_back(text.substr(start, end - start));
    parts.push_back(text.substr(start));
    return parts;
}

float ReadSeconds(const std::string& text) {
    char* end = nullptr;
    const float seconds = std::strtof(text.c_str(), &end);
    if (end == text.c_str() || *end || seconds < 0) throw Mistake("\"" + text + "\" is no time");
    return seconds;
}

std::string ToText(Vector2 place) {
    std::ostringstream text;
    text.precision(3);
    text << place.x << " " << place.y;
    return text.str();
}

bool IsOnScreen(const GameObject& thing) {
    const Canvas* canvas = RectLayout::GetRootCanvas(thing.GetTransform());
    return canvas && canvas->mode == CanvasMode::Overlay;
}

/// The middle of what a finger can hit: things stand on their own place, and have nothing there.
Vector2 GetMiddle(const GameObject& thing) {
    if (const auto* widget = thing.GetComponent<RectTransform>()) {
        const std::array<Vector3, 4> corners = widget->GetWorldCorners();
        return (corners[0] + corners[2]) / 2;
    }
    std::vector<Collider2D*> colliders;
    thing.GetComponents(colliders);
    for (const Collider2D* collider : colliders)
        if (collider->IsTrigger()) return collider->GetBounds().center;
    return thing.GetTransform().GetPosition();
}

/// What the child sees: a game of its own may have taken the place of the room.
const Camera* FindView() {
    const Camera* main = Camera::GetMain();
    if (!main || main->cullingMask) return main;
    for (const Camera* other : World::Get().scenes.FindAll<Camera>())
        if (other->IsActiveAndEnabled() && other->cullingMask && !other->target) return other;
    return main;
}

}  // namespace

Play::Play(std::function<void()> frame) : _frame(std::move(frame)) {
    _listener = Log::Listen([this](const LogEntry& entry) {
        const std::lock_guard guard(_lock);
        _log.push_back(entry);
    });
}

Play::~Play() { Log::StopListening(_listener); }

std::vector<std::string> Play::Run(const std::filesystem::path& file) {
    std::vector<std::string> mistakes;
    std::ifstream stream(file);
    if (!stream || std::filesystem::is_directory(file)) return {file.string() + " can't be read"};
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        line = std::regex_replace(line, std::regex("^\\s+|\\s*(#.*)?$"), "");
        if (line.empty()) continue;
        try {
            RunStep(line);
        } catch (const std::exception& mistake) {
            mistakes.push_back(file.filename().string() + ":" + std::to_string(number) + ": " + mistake.what());
        }
    }
    if (!_film.frames.empty()) EndFilm();
    for (const LogEntry& entry : _log)
        if (entry.type != LogType::Info && entry.type != LogType::Warning)
            mistakes.push_back(file.filename().string() + ": " + entry.text);
    return mistakes;
}

void Play::RunStep(const std::string& line) {
    const size_t space = line.find(' ');
    const std::string verb = line.substr(0, space), rest = space == std::string::npos ? "" : line.substr(space + 1);
    if (line.starts_with("wait for ")) {
        WaitFor(rest.substr(4));
    } else if (verb == "wait") {
        Wait(ReadSeconds(rest));
    } else if (verb == "tap") {
        Press(rest);
        Wait(0.06f);
        Lift(rest);
    } else if (verb == "press") {
        for (const std::string& thing : Split(rest, " and ")) Press(thing);
    } else if (verb == "move") {
        MoveThings(rest);
    } else if (verb == "lift") {
        for (const std::string& thing : Split(rest, " and ")) Lift(thing);
    } else if (verb == "drag") {
        std::vector<std::string> things;
        for (const std::string& move : Split(rest, " and ")) things.push_back(Split(move, " to ")[0]);
        for (const std::string& thing : things) Press(thing);
        MoveThings(rest);
        for (const std::string& thing : things) Lift(thing);
    } else if (verb == "expect") {
        Expect(rest);
    } else if (line == "lose focus" || line == "regain focus") {
        const bool hasFocus = verb == "regain";
        Device::Get().SendFocus(hasFocus);
        Device::Get().SendPause(!hasFocus);
        Step();
    } else if (line == "kill") {
        std::_Exit(0);
    } else if (verb == "picture") {
        Display* display = Display::Get();
        std::filesystem::create_directories(pictureFolder);
        if (display && !display->TakePicture().SavePng(pictureFolder / (rest + ".png")))
            throw Mistake("The picture can't be saved");
    } else if (verb == "film") {
        BeginFilm(rest);
    } else {
        throw Mistake("Nobody knows how to \"" + line + "\"");
    }
}

void Play::Step() {
    _frame();
    if (_film.framesLeft > 0) AddToFilm();
}

// Films --------------------------------------------------------------------------------------------------------------

void Play::BeginFilm(const std::string& what) {
    std::smatch parts;
    const std::string number = "([0-9.]+)";
    if (!std::regex_match(what, parts, std::regex("(\\S+) of (.+) " + number + "x" + number + " for " + number)))
        throw Mistake("\"" + what + "\" lacks the place, the size or the time");
    const float frames = ReadSeconds(parts[5]) * static_cast<float>(World::Get().targetFrameRate);
    _film = {parts[1],
             ReadPlace(parts[2]),
             {std::stof(parts[3]), std::stof(parts[4])},
             std::max(1, static_cast<int>(std::round(frames))),
             {}};
}

void Play::AddToFilm() {
    Display* display = Display::Get();
    const Camera* camera = FindView();
    if (!display || !camera) return;
    const Vector2 low = camera->WorldToScreenPoint(_film.middle - _film.size / 2);
    const Vector2 high = camera->WorldToScreenPoint(_film.middle + _film.size / 2);
    _film.frames.push_back(
        display->TakePicture().Cut({static_cast<int>(low.x), static_cast<int>(low.y), static_cast<int>(high.x - low.x),
                                    static_cast<int>(high.y - low.y)}));
    if (--_film.framesLeft == 0) EndFilm();
}

void Play::EndFilm() {
    constexpr int kColumns = 12, kGap = 4;
    const int count = static_cast<int>(_film.frames.size()), rows = (count + kColumns - 1) / kColumns;
    const Vector2Int size = _film.frames[0].size;
    Pixels strip{{std::min(count, kColumns) * (size.x + kGap) - kGap, rows * (size.y + kGap) - kGap}, {}};
    strip.data.resize(static_cast<size_t>(strip.size.x) * strip.size.y, Color32{255, 255, 255, 255});
    for (int i = 0; i < count; ++i)
        strip.Paste(_film.frames[i], {i % kColumns * (size.x + kGap), (rows - 1 - i / kColumns) * (size.y + kGap)});
    std::filesystem::create_directories(pictureFolder);
    const bool isSaved = strip.SavePng(pictureFolder / (_film.name + ".png"));
    _film = {};
    if (!isSaved) throw Mistake("The film can't be saved");
}

// Time ---------------------------------------------------------------------------------------------------------------

void Play::Wait(float seconds) {
    const World& world = World::Get();
    const double end = world.clock.now + seconds;
    // Half a frame early is near enough.
    do Step();
    while (!world.IsQuitting() && world.clock.now + 0.5 / world.targetFrameRate < end);
}

void Play::WaitFor(const std::string& name) {
    constexpr float kPatience = 20;
    const World& world = World::Get();
    const double end = world.clock.now + kPatience;
    while ((!FindThing(name) || getTouch() == Touch::NotYet) && world.clock.now < end) Step();
    Find(name);
}

void Play::Expect(const std::string& what) {
    std::smatch parts;
    if (std::regex_match(what, parts, std::regex("log (.+)"))) {
        if (!TakeLog(parts[1])) throw Mistake("Nobody wrote \"" + parts.str(1) + "\"");
    } else if (std::regex_match(what, parts, std::regex("(.+) on (.+)"))) {
        const Transform &thing = Find(parts[1]).GetTransform(), &place = Find(parts[2]).GetTransform();
        if (thing.IsBelow(place)) return;
        const Transform* parent = thing.GetParent();
        throw Mistake(parts.str(1) + " is on " + (parent ? parent->GetName() : "nothing") + ", at " +
                      ToText(thing.GetPosition()));
    } else if (std::regex_match(what, parts, std::regex("(.+) at (.+)"))) {
        const Vector2 place = Find(parts[1]).GetTransform().GetPosition();
        if (Distance(place, ReadPlace(parts[2])) > 0.1f) throw Mistake(parts.str(1) + " is at " + ToText(place));
    } else {
        throw Mistake("Nobody can tell whether \"" + what + "\"");
    }
}

bool Play::TakeLog(const std::string& words) {
    const std::lock_guard guard(_lock);
    const auto found = std::find_if(_log.begin(), _log.end(),
                                    [&](const LogEntry& entry) { return entry.text.find(words) != std::string::npos; });
    if (found == _log.end()) return false;
    _log.erase(found);
    return true;
}

// Fingers ------------------------------------------------------------------------------------------------------------

Vector2 Play::Finger::GetPixel() const {
    const Camera* camera = FindView();
    return isOnScreen || !camera ? place : Vector2(camera->WorldToScreenPoint(place));
}

void Play::Finger::FollowView() {
    const Camera* camera = FindView();
    if (!isOnScreen && camera) place = camera->ScreenToWorldPoint(pixel);
}

void Play::Press(const std::string& name) {
    GameObject& thing = Find(name);
    const Touch touch = IsOnScreen(thing) ? Touch::Felt : getTouch();
    if (touch == Touch::NotYet) throw Mistake("\"" + name + "\" does not feel the finger yet: wait for it");
    if (touch == Touch::Never)
        throw Mistake("\"" + name + "\" feels no finger: this scene is none of the town's rooms");
    Finger& finger = _fingers.emplace_back(Finger{name, &thing, ++_lastNumber, GetMiddle(thing), IsOnScreen(thing)});
    finger.pixel = finger.GetPixel();
    Input::Get().PutFingerDown(finger.number, finger.GetPixel());
    Step();
}

void Play::Lift(const std::string& name) {
    const Finger& finger = FindFinger(name);
    Input::Get().LiftFinger(finger.number, finger.pixel);
    _fingers.erase(_fingers.begin() + (&finger - _fingers.data()));
    Step();
}

void Play::MoveFinger(Finger& finger, Vector2 place) {
    finger.place = place;
    finger.pixel = finger.GetPixel();
    Input::Get().MoveFinger(finger.number, finger.GetPixel());
}

void Play::MoveThings(const std::string& text) {
    const std::vector<std::string> timed = Split(text, " in ");
    const float seconds = timed.size() > 1 ? ReadSeconds(timed.back()) : 0.5f;
    std::vector<Move> moves;
    for (const std::string& part : Split(timed[0], " and ")) {
        const std::vector<std::string> ends = Split(part, " to ");
        if (ends.size() != 2) throw Mistake("\"" + part + "\" lacks the place");
        Finger& finger = FindFinger(ends[0]);
        if (!finger.thing) throw Mistake("\"" + ends[0] + "\" is gone");
        finger.FollowView();
        moves.push_back({&finger, finger.thing->GetTransform().GetPosition(), ReadPlace(ends[1]), finger.place});
    }
    const World& world = World::Get();
    const double start = world.clock.now;
    for (float share = 0; share < 1 && !world.IsQuitting(); Step()) {
        share =
            std::min(1.f, static_cast<float>(world.clock.now + world.clock.delta - start) / std::max(seconds, 1e-3f));
        for (const Move& move : moves)
            MoveFinger(*move.finger, move.fingerFrom + (move.to - move.from) * GetEased(Ease::QuadInOut, share));
    }
    // A thing sets out a little later than its finger. Whoever carries it sees that, and makes up for it.
    for (const Move& move : moves) {
        if (!move.finger->thing) continue;
        const Vector2 place = move.finger->thing->GetTransform().GetPosition();
        if (place != move.from) MoveFinger(*move.finger, move.finger->place + move.to - place);
    }
    Step();
}

// Things -------------------------------------------------------------------------------------------------------------

GameObject* Play::FindThing(const std::string& name) {
    const size_t slash = name.find('/');
    GameObject* thing = World::Get().scenes.FindObject(name.substr(0, slash));
    if (!thing || slash == std::string::npos) return thing;
    const Transform* part = thing->GetTransform().FindChild(name.substr(slash + 1));
    return part ? &part->GetGameObject() : nullptr;
}

GameObject& Play::Find(const std::string& name) {
    GameObject* thing = FindThing(name);
    if (!thing) throw Mistake("There is no \"" + name + "\"");
    return *thing;
}

Play::Finger& Play::FindFinger(const std::string& name) {
    // Of several fingers on one thing the last one is meant.
    for (auto finger = _fingers.rbegin(); finger != _fingers.rend(); ++finger)
        if (finger->name == name) return *finger;
    throw Mistake("No finger is on \"" + name + "\"");
}

Vector2 Play::ReadPlace(const std::string& text) const {
    std::smatch parts;
    const std::string number = "(-?[0-9.]+)";
    if (!std::regex_match(text, parts, std::regex("(.*?) ?" + number + " " + number)))
        return Find(text).GetTransform().GetPosition();
    const Vector2 way(std::stof(parts[2]), std::stof(parts[3]));
    return parts.str(1).empty() ? way : Vector2(Find(parts[1]).GetTransform().GetPosition()) + way;
}

}  // namespace Engine
