// What the panel tells about player and device.
#include "engine/base/memory_use.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/graphics/frame_costs.h"
#include "engine/time/clock.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/devtools/panel/cheat_manager.h"

namespace Varnholt {

// Decimal, not 1,048,576: a use of 250,000,000 bytes is shown as 250 MB.
constexpr double megabyte = 1'000'000;

// Copies the model line under the child of the parent whose index is the column, and hands back
// the copy so that the caller can keep it.
Label* CheatManager::AddLine(int column, const std::string& text) {
  Label* line = Copy(figureModel, parentGui->Child(column));
  line->SetText(text);
  return line;
}

// Has to run before ShowFigures, which writes to the kept labels without asking whether they
// exist. The headings, the user id and the team's power are written once here and don't follow
// later changes.
void CheatManager::BuildFigures() {
  constexpr int left = 0, right = 1;
  AddLine(left, "DEBUG");
  AddLine(left, "UserId " + Qov::QovApp::Instance().id);
  AddLine(left, Format("Power {0}", {HeroCollectionManager::Instance()->GetTeamPower()}));
  AddLine(left, "Memory");
  // The list holds the addresses of the members, so the new lines end up in the fields themselves.
  // They stay empty until ShowFigures fills them.
  for (Ref<Label>* line : {&memUsed, &reserved, &systemMem, &graphicsMem}) *line = AddLine(left, "");
  AddLine(right, "Fps");
  for (Ref<Label>* line : {&txtFps, &txtFpsAvg, &txtSetPass, &txtDrawCalls, &txtVertices}) *line = AddLine(right, "");
}

// Cuts the fraction off: a frame of 0.016 seconds gives 62. A frame time of zero gives 0 instead
// of a division by zero.
static int FramesPerSecond(float frame) { return frame > 0 ? int(1 / frame) : 0; }

void CheatManager::ShowFigures() {
  auto show = [](const Ref<Label>& line, std::string_view pattern, FormatArgument value) {
    line->SetText(Format(pattern, {std::move(value)}, Culture::invariant));
  };
  const MemoryUse memory = GetMemoryUse();
  show(memUsed, "Used: {0} MB", double(memory.used) / megabyte);
  show(reserved, ": {0} MB", double(memory.reserved) / megabyte);
  show(systemMem, "System memory: {0}", Device::SystemMemory());
  show(graphicsMem, "Graphics memory: {0}", Device::VideoMemory());
  show(txtFps, "{0} FPS", FramesPerSecond(Time::FrameUnscaled()));
  show(txtFpsAvg, "{0} FPS avg.", FramesPerSecond(_avgFps));
  show(txtSetPass, "SetPass calls: {0}", CostsOfFrame().passes);
  show(txtDrawCalls, "Draw calls: {0}", CostsOfFrame().drawCalls);
  show(txtVertices, "Vertices: {0}", CostsOfFrame().vertices);
}

}  // namespace Varnholt
