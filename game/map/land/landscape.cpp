/*
 * Builds the visible land below its node once, at the start: the theme is chosen first because
 * ground, plants, weather and sea all draw on it. Ground pieces and props are made for every land,
 * shore and weather just for a whole island, and the sea just outside a stage. Trees get a tile
 * and a collider of their own.
 */
#include "game/map/land/landscape.h"

#include "engine/figures/figure.h"
#include "engine/physics/collider.h"
#include "game/map/tiles/tile.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

constexpr float crownHeight = 3, crownRadius = 0.9f;

void Landscape::OnStart() {
  const PVEGameState* stage = node->GetInParents<PVEGameState>();
  theme = themes->GetThemeOrFirst(stage ? stage->ThemeId() : themeId).propConfig;
  LayGround();
  for (const LandShape::Prop& prop : shape->props) Plant(prop);
  if (!isIsland) return;
  LayShore();
  if (Node* weather = Bring(theme->themeVFXRef)) weather->name = "Weather";
  if (Node* sea = stage ? nullptr : Bring(theme->surroundRef)) {
    sea->SetLocalPosition(theme->surroundOffset);
    sea->SetLocalScale(theme->surroundScale);
  }
}

void Landscape::LayShore() {
  // A copy, since the shape is a shared asset and the area is moved to where this node stands. The
  // node's turn and scale are not applied.
  ShoreDistances shore = shape->shore;
  shore.area.min += Vec2(node->Position().x, node->Position().z);
  node->Add<Shore>()->SetDistances(std::move(shore));
}

void Landscape::LayGround() {
  for (const LandShape::Piece& piece : shape->pieces) {
    auto* renderer = NewNode("Ground", node)->Add<MeshRenderer>();
    renderer->SetMesh(piece.mesh);
    renderer->SetMaterial(*theme->groundMaterial);
    renderer->SetCastsShadow(piece.castsShadow);
  }
}

void Landscape::Plant(const LandShape::Prop& prop) {
  // Read up to its terminating zero, so a kind has at most 11 letters.
  const std::string kind = prop.kind;
  // Both heights are measured from this node; a tree at or below the sea's level takes its figure
  // from the drowned ones.
  const bool isTree = kind == "tree", isInWater = prop.place.y <= theme->surroundOffset.y;
  const std::vector<AssetId<FigureModel>>& figures = theme->figures[isTree && isInWater ? "drowned" : kind];
  if (figures.empty()) return;
  Node* plant = NewNode(kind, node);
  plant->SetLocalPosition(prop.place);
  plant->SetLocalRotation(TurnAbout(up, prop.turn));
  plant->SetLocalScale(prop.scale);
  auto* figure = plant->Add<Figure>();
  // The remainder fits any pick to the theme's list: pick 7 among 3 figures takes number 1.
  figure->SetModel(&GetAsset<FigureModel>(figures[prop.pick % figures.size()].Key()));
  figure->SetCastsShadow(isTree || kind == "rock");
  if (isTree) StandOnTile(*plant);
}

/// So that it fades where it hides the squad.
void Landscape::StandOnTile(Node& tree) {
  Node* ground = NewNode("tile", node);
  // The tile takes the tree's place before the tree is hung below it.
  ground->SetLocalPosition(tree.LocalPosition());
  ground->Add<Tile>()->AssignTree(&tree);
  tree.SetParent(ground);
  tree.SetLayer(Layer("Crown"));
  auto* crown = tree.Add<CapsuleCollider>();
  // Centred at half its height, 1.5, the capsule reaches from the foot of the tree up to 3.
  crown->SetCenter(up * crownHeight / 2.0f);
  crown->SetHeight(crownHeight);
  crown->SetRadius(crownRadius);
}

Node* Landscape::Bring(const AssetId<Node>& model) {
  return model.IsEmpty() ? nullptr : Copy(GetAsset<Node>(model.Key()), node);
}

}  // namespace Varnholt
