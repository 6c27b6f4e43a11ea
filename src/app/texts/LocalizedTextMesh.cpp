#include "app/texts/LocalizedTextMesh.h"

namespace Framework::UI {

void LocalizedTextMesh::SetText(std::string value) {
    if (!Text) return LogMissingText("TextMesh");
    Text->SetText(value);
    if (auto* format = GetFormat()) format->Format(*Text);
}

}  // namespace Framework::UI
