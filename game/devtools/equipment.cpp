// Which tools stand in which scene: content/devtools/scenes/ has a template for each scene that has any.
#include "engine/assets/asset.h"
#include "engine/base/developer_run.h"
#include "engine/scenes/scenes.h"
#include "game/core/names.h"

namespace Varnholt {

static const AtSceneOpening equip([](Scene& scene) {
  const std::string key = "devtools/scenes/" + scene.Name();
  if (IsDeveloperRun() && AssetExists<Node>(key)) AddObjects(scene, GetAsset<Node>(key));
});

}  // namespace Varnholt
