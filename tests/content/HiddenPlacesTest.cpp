#include "characters/CharacterController.h"
#include "content/TownFixture.h"
#include "engine/graphics/OrderByHeight.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/TargetPainter.h"
#include "engine/graphics/Texture2D.h"
#include "engine/physics/EdgeCollider2D.h"
#include "framework/input/IBlockerExtensions.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/modules/DraggablePlacementFallModule.h"
#include "touch/modules/DraggableZonesModule.h"

using namespace Framework::Core;

/// Tries all places where somebody could be put down in a room.
class HiddenPlacesTest : public TownFixture {
protected:
    HiddenPlacesTest() : TownFixture("Kitchen") {}

    /// A picture of what nobody can carry away.
    struct Cover {
        const SpriteRenderer* picture;
        Bounds area;
        int order;
    };

    /// The smallest person, or the smallest toy that a child would still look for.
    static Draggable* FindSmallest(bool isPerson) {
        Draggable* found = nullptr;
        for (Draggable* thing : World::Get().scenes.FindAll<Draggable>()) {
            const Transform* ground = thing->GetTransform().GetParent();
            if (!ground || !ground->GetComponent<PlacementCollider>() || !thing->supportCollider) continue;
            if (isPerson != bool(thing->GetComponent<Framework::Custom::CharacterController>())) continue;
            if (GetArea(*thing).extents.x < 0.2f || GetArea(*thing).extents.y < 0.2f) continue;
            if (!found || GetArea(*thing).extents.y < GetArea(*found).extents.y) found = thing;
        }
        return found;
    }
    static Bounds GetArea(const Draggable& thing) { return thing.draggableCollider->GetBounds(); }

    static std::vector<Cover> FindCovers() {
        std::vector<Cover> covers;
        for (SpriteRenderer* picture : World::Get().scenes.FindAll<SpriteRenderer>()) {
            if (!picture->GetSprite() || picture->GetColor().a < 0.5f) continue;
            if (picture->GetComponentInParent<Draggable>()) continue;
            const SortingGroup* group = FindBlock(*picture);
            const Sortable* block = group ? static_cast<const Sortable*>(group) : picture;
            if (block->GetSortingLayerId() == SortingLayers::Interactive)
                covers.push_back({picture, picture->GetBounds(), block->GetSortingOrder()});
        }
        return covers;
    }
    /// All that is drawn together with a part of the room.
    static const SortingGroup* FindBlock(const Component& part) {
        const SortingGroup* block = nullptr;
        for (const Transform* at = &part.GetTransform(); at; at = at->GetParent())
            if (const auto* group = at->GetComponent<SortingGroup>()) block = group;
        return block;
    }

    bool IsHidden(Vector2 point, int order, const std::vector<Cover>& covers) {
        return std::ranges::any_of(covers, [&](const Cover& cover) {
            const Vector2 low = cover.area.Min(), high = cover.area.Max();
            const bool isInside = point.x > low.x && point.x < high.x && point.y > low.y && point.y < high.y;
            return isInside && cover.order > order && IsOpaque(*cover.picture, point);
        });
    }
    bool IsOpaque(const SpriteRenderer& picture, Vector2 point) {
        if (picture.GetDrawMode() != SpriteDrawMode::Simple) return true;
        const Sprite& sprite = *picture.GetSprite();
        Texture2D*& pixels = _pixels[&sprite];
        if (!pixels) pixels = Read(sprite);
        const Vector2 corner(sprite.GetArea().x, sprite.GetArea().y);
        Vector2 share = (Vector2(picture.GetTransform().InverseTransformPoint(point)) - corner) / sprite.GetSize();
        if (picture.IsFlippedX()) share.x = 1 - share.x;
        if (share.x < 0 || share.y < 0 || share.x >= 1 || share.y >= 1) return false;
        const Vector2 pixel = share * sprite.GetRectangle().Size();
        return pixels->GetPixel(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).a > 0.5f;
    }
    static Texture2D* Read(const Sprite& sprite) {
        const Rect part = sprite.GetRectangle();
        const Vector2Int size{static_cast<int>(part.width), static_cast<int>(part.height)};
        Texture& page = *sprite.GetTexture();
        RenderTarget* target = RenderTarget::Create(size, "picture");
        target->Clear();
        TargetPainter(*target, {0, 0, part.width, part.height})
            .DrawTexture(page, {-part.x, -part.y, static_cast<float>(page.GetWidth()),
                                static_cast<float>(page.GetHeight())});
        Texture2D* pixels = Texture2D::Create(size);
        pixels->Read(*target, {0, 0, size.x, size.y});
        Object::DestroyNow(target);
        return pixels;
    }

    /// Whoever is let go behind a button comes out from there.
    static bool IsBehindButton(Draggable& thing) {
        std::vector<IBlocker*> found = Framework::Extensions::PointCastForBlockers(
            GetArea(thing).center, DraggableModules::DraggableZonesModule::GetTouchedLayers()).blockers;
        for (IInput* touched : Framework::Extensions::GetSortedBlockers<IInput>(std::move(found)))
            if (touched == &thing || !dynamic_cast<Draggable*>(touched)) return touched != &thing;
        return false;
    }

    /// Hardly anything is seen of what takes this area.
    bool IsCovered(const Bounds& area, int order, const std::vector<Cover>& covers) {
        int seen = 0;
        for (int i = 0; i < 40; ++i) {
            const Vector2 share((i % 5 + 0.5f) / 5, (i / 5 + 0.5f) / 8);
            if (!IsHidden(Vector2(area.Min()) + Vector2(area.Size()) * share, order, covers) && ++seen > 6) return false;
        }
        return true;
    }
    bool IsLost(Draggable& thing, const std::vector<Cover>& covers) {
        const int order = OrderByHeight::GetOrder(thing.supportCollider->GetBounds().Min().y);
        if (!IsCovered(GetArea(thing), order, covers)) return false;
        thing.sortingGroup->SetSortingOrder(order);
        return !IsBehindButton(thing);
    }

    std::map<const Sprite*, Texture2D*> _pixels;
};

TEST_F(HiddenPlacesTest, NobodyAndNothingCanBePutDownBehindFurniture) {
    for (const Ref<Room>& room : FindManager<RoomManager>()->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        GoTo(room->GetName());
        world->Run(0.5f);
        const std::vector<Cover> covers = FindCovers();
        for (const bool isPerson : {true, false}) {
            Draggable* thing = FindSmallest(isPerson);
            if (!thing) continue;
            const DraggableModules::DraggablePlacementFallModule module(*thing);
            int lost = 0;
            Vector2 last;
            for (float x = room->LeftLimit + 0.5f; x < room->RightLimit - 0.5f; x += 0.25f)
                for (float y = 0.3f; y < 2.4f; y += 0.05f) {
                    thing->GetTransform().SetPosition({x, y});
                    const auto* ground = module.RaycastForPlacementCollider(thing->supportCollider.Get());
                    if (!ground || ground->GetGameObject().GetLayer() != Layers::Floor) continue;
                    if (!IsLost(*thing, covers)) continue;
                    ++lost;
                    last = {x, y};
                }
            // Exactly behind somebody of the same shape, such as a mannequin, one may stand, and toys below a table.
            EXPECT_LE(lost, isPerson ? 3 : 12)
                << thing->GetName() << " in " << room->GetName() << ", as at " << last.x << " " << last.y;
        }
    }
}

TEST_F(HiddenPlacesTest, NoToyCanBePutDownBehindWhatStandsBeforeItsBoard) {
    constexpr float kHalfToy = 0.25f;
    for (const Ref<Room>& room : FindManager<RoomManager>()->Rooms) {
        if (room->RoomType == Room::RoomTypes::MainMenu) continue;
        GoTo(room->GetName());
        world->Run(0.5f);
        const std::vector<Cover> covers = FindCovers();
        for (const auto* board : World::Get().scenes.FindAll<PlacementCollider>()) {
            const auto* edge = board->GetComponent<EdgeCollider2D>();
            if (!edge || board->GetGameObject().GetLayer() != Layers::NonFloor) continue;
            const Vector2 low = edge->GetBounds().Min(), high = edge->GetBounds().Max();
            const SortingGroup* block = FindBlock(*board);
            const int order = block ? block->GetSortingOrder() : OrderByHeight::GetOrder(high.y);
            int lost = 0;
            for (float x = low.x + kHalfToy; x <= high.x - kHalfToy; x += 0.1f)
                lost += IsCovered({{x, high.y + kHalfToy}, {kHalfToy, kHalfToy}}, order, covers);
            EXPECT_EQ(lost, 0) << "on " << board->GetName() << " at " << low.x << " " << high.y << " in "
                               << room->GetName();
        }
    }
}
