// Which tools stand in which scene: content/devtools/scenes/ has a template for each scene that has any.
#include "engine/assets/asset.h"
#include "engine/base/developer_run.h"
#include "engine/devgui/gui.h"
#include "engine/scenes/scenes.h"
#include "game/core/names.h"

namespace Varnholt {

constexpr int frontmost = 34999;  // the curtain, payment sheets and message boxes lie over the tools

static const AtSceneOpening equip([](Scene& scene) {
  if (!IsDeveloperRun()) return;
  Gui::StayBehind(frontmost);
  const std::string key = "devtools/scenes/" + scene.Name();
  if (AssetExists<Node>(key)) AddObjects(scene, GetAsset<Node>(key));
});

}  // namespace Varnholt
