#pragma once
#include "engine/figures/figure_model.h"
#include "engine/graphics/material.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// A kind of thing that is strewn around the player's island.
struct PropEntry {
  std::string name;  // of its group
  std::vector<AssetId<Node>> refs;
  float height = 0, scale = 1;
  bool useDetailPoints = false;      // on the sand, not out at sea
  SerializedVector2Int amountRange;  // without the upper end
  Vec3 minRotation{0}, maxRotation{0};
  bool castShadow = false;
  FIELDS(PropEntry, name, refs, height, scale, useDetailPoints, amountRange, minRotation, maxRotation, castShadow)
};

/// All that dresses an island in one theme.
class PropConfig : public Asset {
public:
  std::vector<AssetId<Node>> treeRefs, backdropRef;
  AssetId<Node> bridgeRef;    // the piers at the sides of a module
  AssetId<Node> surroundRef;  // sea, light and air
  AssetId<Node> themeVFXRef;
  AssetId<Texture> gateTextureRef;
  float sampleRadius = 4;
  Vec3 boundsMargin{0};
  float detailSampleRadius = 1.5f;
  Vec3 detailBoundsMargin{0};
  Vec2 regionSize{0};  // for three modules
  float heightThreshold = 0;
  int samples = 24;
  Ref<Material> treeMaterial;
  std::vector<float> treeScales;
  Ref<Material> groundMaterial;
  bool groundCastShadow = false;
  AssetId<Node> bridge;  // between two modules
  bool generateSand = false;
  LayerMask sandLayer;
  Vec3 surroundOffset{0}, surroundScale{1};
  std::vector<PropEntry> outerProps;
  bool generateBackdrop = false;
  /// What stands where the plan of a stage has a "tree", a "rock" and so on; "drowned" are trees that stand in water.
  Map<std::string, std::vector<AssetId<FigureModel>>> figures;

  FIELDS(PropConfig, treeRefs, backdropRef, bridgeRef, surroundRef, themeVFXRef, gateTextureRef, sampleRadius,
         boundsMargin, detailSampleRadius, detailBoundsMargin, regionSize, heightThreshold, samples, treeMaterial,
         treeScales, groundMaterial, groundCastShadow, bridge, generateSand, sandLayer, surroundOffset, surroundScale,
         outerProps, generateBackdrop, figures)
};
ASSET_FOLDER(themes, PropConfig)

}  // namespace Varnholt
