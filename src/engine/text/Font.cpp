#include "engine/text/Font.h"

#include <map>
#include <string>

#include "engine/core/Ref.h"

namespace Engine {

Font& Font::Find(std::string_view name) {
    static std::map<std::string, Ref<Font>, std::less<>> fonts;
    auto found = fonts.find(name);
    if (found == fonts.end()) found = fonts.emplace(name, nullptr).first;
    if (!found->second) {
        const StoredContentScope stored;
        found->second = Object::Create<Font>();
        found->second->SetName(std::string(name));
    }
    return *found->second;
}

}  // namespace Engine
