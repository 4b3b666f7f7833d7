/*
 * Sorts parts into batches by who sees them and how they look, and decides how much detail each
 * size deserves. Begin asks the shared `onlookers`, which must be set for the frame before, then
 * picks a batch and the limits by which Add chooses a list. Parts added later go there until the
 * next Begin.
 */
#include "engine/graphics/parts.h"

#include "engine/graphics/painters/batches.h"
#include "engine/graphics/renderer.h"

namespace Engine {

Onlookers onlookers;

void PictureRows::Add(const View& view, const Bounds& bounds) {
  const Vec2 middle = Vec2(view.ToScreen(bounds.Center())) / view.pixels;
  // Half the diagonal, as a share of the picture's height. For a middle of 0.5, a reach of 0.25
  // and 16 rows it touches rows 4 to 12.
  const float meter = view.Share(bounds.Center(), 1), reach = meter * glm::length(bounds.Size()) / 2;
  // The last factor turns a share of the height into one of the width: in a picture twice as high
  // as wide 0.1 becomes 0.2.
  const float toSide = meter * glm::length(Vec2(bounds.Size().x, bounds.Size().z)) / 2 * view.pixels.y / view.pixels.x;
  const int first = std::max(int((middle.y - reach) * count), 0),
            last = std::min(int((middle.y + reach) * count), count - 1);
  for (int row = first; row <= last; ++row) {
    Vec2& stretch = stretches[size_t(row)];
    stretch = {std::min(stretch.x, std::max(middle.x - toSide, 0.0f)),
               std::max(stretch.y, std::min(middle.x + toSide, 1.0f))};
  }
}

// One bit for each shot, by its index, and one for the sun: shots 0 and 2 give 5. No bits mean
// that nobody needs it.
SeenBy Onlookers::WhoSees(const Bounds& bounds, Layer layer, bool castsShadow) {
  SeenBy seenBy = 0;
  for (size_t i = 0; i < shots.size(); ++i)
    if (shots[i].view.layers.Has(layer) && shots[i].view.Sees(bounds)) seenBy |= 1u << i;
  if (traced >= 0 && seenBy >> traced & 1) trace.Add(shots[size_t(traced)].view, bounds);
  if (castsShadow && shadows && shadows->layers.Has(layer) && shadows->Sees(bounds)) seenBy |= byShadows;
  return seenBy;
}

// Here and not in the header, because destroying batches needs the full type of Batch.
Parts::Parts() = default;
Parts::~Parts() = default;

/// Sizes on the screen, as parts of its height, below which a shape needs less detail.
constexpr float detailSizes[] = {0.12f, 0.035f, 0.012f, 0.005f}, onePixel = 0.0012f;
/// Larger ones, such as a hero's helmet, keep their corners in any crowd.
constexpr float crowdSize = 0.042f;

static float SizeOfStep(size_t step) {
  if (step == std::size(detailSizes)) return onePixel;
  // Crowding raises a limit up to `crowdSize` and never lowers one. With a coarseness of 1 and a
  // crowding of 5, 0.12 stays, 0.035 and 0.012 both become 0.042, and 0.005 becomes 0.025.
  const float alone = detailSizes[step] * onlookers.coarseness;
  return std::max(alone, std::min(alone * onlookers.crowding, crowdSize));
}

void Parts::ChooseDetail(const Bounds& bounds, SeenBy seenBy) {
  float share = 0;  // of the screen's height that one unit takes
  for (size_t i = 0; i < onlookers.shots.size(); ++i)
    if (seenBy >> i & 1) share = std::max(share, onlookers.shots[i].view.Share(bounds.Center(), 1));
  for (size_t i = 0; i < limits.size(); ++i) {
    float size = SizeOfStep(i) / std::max(share, 1e-6f);
    // Squared, so that Add needs no root. Where a unit takes 0.1 of the height, 0.12 means 1.2
    // units and a limit of 4.32, just a cube with sides of 1.2.
    limits[i] = size * size * 3;  // the sum of three squared sides
  }
}

// On false `lists` still belongs to an earlier thing, so nothing may be added.
bool Parts::Begin(const Bounds& bounds, Layer layer, const PartLook& look) {
  SeenBy seenBy = onlookers.WhoSees(bounds, layer, look.castsShadow);
  if (!seenBy) return false;
  worn = Part(), isWorn = false;
  ChooseDetail(bounds, seenBy);
  for (size_t i = 0; i < used; ++i)
    if (batches[i]->seenBy == seenBy && batches[i]->look == look) {
      lists = batches[i]->lists.data();
      return true;
    }
  // Batches outlive Clear and are used again with the memory of their lists; that is why the lists
  // are emptied here.
  if (used == batches.size()) batches.push_back(std::make_unique<Batch>());
  Batch& batch = *batches[used++];
  batch.seenBy = seenBy, batch.look = look, batch.at = bounds.Center();
  for (auto& list : batch.lists) list.clear();
  lists = batch.lists.data();
  return true;
}

bool PartLook::operator==(const PartLook& other) const {
  // Materials of one family share a batch, which keeps the look of the first thing in it. No
  // material counts as family 0.
  auto family = [](const Material* material) { return material ? material->PartFamily() : 0; };
  return family(material) == family(other.material) && castsShadow == other.castsShadow &&
         receivesShadow == other.receivesShadow && outline == other.outline;
}

// Must follow the other Begin, which resets `worn`.
void Parts::ReadWorn(const Renderer& renderer) {
  static const Parameter hit("_IsGetHit"), poisoned("_IsPoisoned"), frozen("_IsFreezed"), opacity("_Opacity");
  const ParameterValues &own = renderer.Values(), &shared = renderer.GetMaterial().Values();
  isWorn = !own.IsEmpty() || !shared.IsEmpty();
  worn = Part();
  if (!isWorn) return;
  auto read = [&](Parameter name, uint8_t& byte) {
    // The renderer's own value wins over the material's; with neither, the default of Part stays.
    // 0.5 becomes 128.
    const ParameterValues::Value* value = own.Find(name);
    if (!value) value = shared.Find(name);
    if (value) byte = uint8_t(std::clamp(value->vector.x, 0.0f, 1.0f) * 255 + 0.5f);
  };
  read(hit, worn.hit), read(poisoned, worn.poisoned), read(frozen, worn.frozen), read(opacity, worn.opacity);
}

// The stronger effect wins, while opacities multiply: 128 on 128 gives 64.
void Parts::Wear(Part& part) const {
  part.hit = std::max(part.hit, worn.hit);
  part.poisoned = std::max(part.poisoned, worn.poisoned);
  part.frozen = std::max(part.frozen, worn.frozen);
  part.opacity = uint8_t(part.opacity * worn.opacity / 255);
}

bool Parts::Begin(const Bounds& bounds, const Renderer& renderer) {
  const Material* material = &renderer.GetMaterial();
  // The usual look becomes none, so that such things share batches with parts begun without a
  // material.
  if (material->PartFamily() == Material::Usual().PartFamily()) material = nullptr;
  PartLook look{material, renderer.CastsShadow(), renderer.ReceivesShadow(), renderer.Outline()};
  if (!renderer.IsVisible() || !Begin(bounds, renderer.node->GetLayer(), look)) return false;
  ReadWorn(renderer);
  return true;
}

}  // namespace Engine
