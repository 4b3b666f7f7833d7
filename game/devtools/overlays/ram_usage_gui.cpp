/*
 * Draws a label with the memory in use and in reserve near the lower left corner, raised by
 * yOffset, while overlays are shown.
 */
#include "game/devtools/overlays/ram_usage_gui.h"

#include "engine/base/memory_use.h"
#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

constexpr float memoryMargin = 10;
constexpr Vec2 memorySize{400, 90};
constexpr double binaryMegabyte = 1 << 20;
constexpr size_t megabyte = 1'000'000;

void RamUsageGUI::OnFrame() {
  if (!AreOverlaysShown()) return;
  const MemoryUse memory = GetMemoryUse();
  const double used = double(memory.used) / binaryMegabyte, reserved = double(memory.reserved) / binaryMegabyte;
  // Total is the reserved figure again in whole decimal megabytes: 150,000,000 bytes read 143.05
  // as Reserved and 150 as Total.
  const std::string text =
      Format("RAM Usage:\nAllocated: {0:F2} MB\nReserved: {1:F2} MB\nHeap: {0:F2} MB\nTotal: {2} MB",
             {used, reserved, memory.reserved / megabyte}, Culture::invariant);
  const float top = Gui::Size().y - memorySize.y - memoryMargin - yOffset;
  Gui::Label({{memoryMargin, top}, memorySize}, text, {fontSize, textColor});
}

}  // namespace Varnholt
