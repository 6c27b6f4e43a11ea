/*
 * Draws a folder's pictures, packs them onto pages and keeps the compressed result in the cache.
 * MakePages builds a key from the inputs and hands PackGroup to MakeOnce as the way to make what
 * is not yet kept. PackGroup lays all pages into one run of bytes and notes their sizes; MakePages
 * cuts that run up again in the same order, so the two must change together.
 */
#include "Pages.h"

#include "Atlas.h"
#include "Kept.h"

using nlohmann::json;

namespace Bake {
namespace {

/// Averages each block of four pixels. Pictures keep enough distance on a page that none mixes with its neighbour.
Bytes Halve(const Bytes& pixels, int width) {
    // Width and height must be even, since each step reads two pixels across and two rows down.
    // Adding 2 before dividing rounds to the nearest value.
    const size_t stride = size_t(width) * 4;
    Bytes half(pixels.size() / 4);
    uint8_t* to = half.data();
    for (size_t row = 0; row < pixels.size(); row += 2 * stride)
        for (size_t x = 0; x < stride; x += 8)
            for (size_t channel = 0; channel < 4; channel++) {
                const uint8_t* from = &pixels[row + x + channel];
                *to++ = uint8_t((from[0] + from[4] + from[stride] + from[stride + 4] + 2) / 4);
            }
    return half;
}

Kept PackGroup(const std::string& name, const std::vector<Path>& files, const PictureJob& job) {
    std::vector<Picture> pictures(files.size());
    InParallel(files.size(),
               [&](size_t i) { pictures[i] = DrawPictureOnce(files[i], job.density, job.cache, job.bakerKey); });
    // The pages point into `pictures`, so that list must neither grow nor go away before the index
    // is written.
    std::vector<const Picture*> members;
    for (const Picture& picture : pictures) members.push_back(&picture);
    const std::vector<AtlasPage> pages = PackPages(members);
    std::vector<std::pair<Bytes, Bytes>> packed(pages.size());
    InParallel(pages.size(), [&](size_t i) {
        const Bytes pixels = pages[i].Paint();
        packed[i] = {Compress(pixels), Compress(Halve(pixels, pages[i].width))};
    });

    Kept group{{{"pages", json::array()}, {"pictures", json::array()}, {"sizes", json::array()}}, {}};
    for (size_t i = 0; i < pages.size(); i++) {
        for (const AtlasPage::Place& place : pages[i].places) {
            const Picture& picture = *place.picture;
            group.head["pictures"].push_back({{"name", picture.name},
                                              {"page", i},
                                              {"rectangle", {place.x, place.y, picture.width, picture.height}},
                                              {"pivot", {picture.pivotX, picture.pivotY}},
                                              {"border", picture.border}});
        }
        // Names count from 1 and leave the first bare, as in "icons", "icons-2"; the "page"
        // numbers above count from 0.
        group.head["pages"].push_back({{"name", name + (i ? "-" + std::to_string(i + 1) : "")},
                                       {"width", pages[i].width},
                                       {"height", pages[i].height}});
        for (const Bytes* bytes : {&packed[i].first, &packed[i].second}) {
            group.head["sizes"].push_back(bytes->size());
            group.data.insert(group.data.end(), bytes->begin(), bytes->end());
        }
    }
    return group;
}

}  // namespace

PageGroup MakePages(const std::string& name, const std::vector<Path>& pictures, const PictureJob& job) {
    uint64_t key = job.bakerKey + uint64_t(job.density);
    // Each fingerprint feeds the next, so names, contents and order of the files all enter the
    // key.
    for (const Path& file : pictures) key = Fingerprint(ReadText(file), Fingerprint(file.stem().string(), key));
    Kept kept = MakeOnce(job.cache, "pages " + name, key, [&] { return PackGroup(name, pictures, job); });
    PageGroup group;
    const json sizes = std::move(kept.head["sizes"]);
    kept.head.erase("sizes");
    group.index = std::move(kept.head);
    auto start = kept.data.begin();
    auto take = [&](const json& size) {
        // `exchange` hands back the old start while moving it on: sizes of 100 and 30 give bytes 0
        // to 99, then 100 to 129.
        const auto from = std::exchange(start, start + size.get<int64_t>());
        return Bytes(from, start);
    };
    for (size_t i = 0; i < sizes.size(); i += 2) {
        // Taken in a line of its own, because C++ leaves the order of evaluating arguments open
        // and the full page must be cut off before the half one.
        Bytes full = take(sizes[i]);
        group.pages.emplace_back(std::move(full), take(sizes[i + 1]));
    }
    return group;
}

}  // namespace Bake
