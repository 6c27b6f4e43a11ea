#pragma once

#include <cstddef>

namespace Engine {

/// The context on the graphics chip that everything is drawn through. A process has one at most, and a tablet may take
/// it away while the app sleeps. Whatever lives on the chip remembers the generation it was made in, and makes itself
/// anew at its next use when that is over.
namespace Gpu {

/// Counts the contexts that there have been; 0 while there is none.
int Generation();
inline bool IsReady() { return Generation() != 0; }
/// Textures and render targets can't be wider or higher than this.
int LargestTexture();
/// Whether pixels are worked out by the processor. Choosing between textures is dear there, and draw calls are cheap.
bool IsSoftware();
/// What all pictures take there, in bytes.
size_t GetTextureMemory();
/// Ends a frame that no window shows. Only a window holds back who draws faster than the frames get done, so this waits
/// for the frame before: hundreds of them would pile up in memory.
void EndUnseenFrame();

// Told by the display.
void ContextCreated();
void ContextLost();

}  // namespace Gpu
}  // namespace Engine
