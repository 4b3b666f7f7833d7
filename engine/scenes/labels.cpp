/*
 * Turns tag and layer names into small numbers and keeps which layers meet. Tag and Layer hold
 * just the number; the names live in two tables that grow on first mention. Each layer has a row
 * of the layers it meets, full at the start, and SetLayersMeet changes the rows in pairs. Masks
 * are written and read as lists of layer names.
 */
#include "engine/scenes/labels.h"

#include "engine/base/strings.h"

namespace Engine {

namespace {

/// Names in the order in which they were first mentioned. There are few, so looking through them is quick.
class Names {
public:
  // The first name gets number 0, which a Tag or Layer made without a name carries.
  Names(const char* kind, size_t most, std::string first) : kind(kind), most(most), names{std::move(first)} {
    names.reserve(most);  // so that a name stays where it is
  }

  uint8_t Number(std::string_view name) {
    auto place = std::find(names.begin(), names.end(), name);
    if (place != names.end()) return uint8_t(place - names.begin());
    // This limit also keeps the vector within its reserved room, so references from Name stay
    // valid. With 256 names the last number is 255, which still fits uint8_t.
    if (names.size() == most)
      throw std::runtime_error("no room for the " + std::string(kind) + " \"" + std::string(name) + "\": there are " +
                               std::to_string(most) + " already");
    names.emplace_back(name);
    return uint8_t(names.size() - 1);
  }
  const std::string& Name(size_t number) const {
    static const std::string none;
    return number < names.size() ? names[number] : none;
  }
  size_t Count() const { return names.size(); }

private:
  const char* kind;
  size_t most;
  std::vector<std::string> names;
};

constexpr size_t mostLayers = 32;

Names& TagNames() {
  static Names names("tag", 256, "Untagged");
  return names;
}
Names& LayerNames() {
  static Names names("layer", mostLayers, "Default");
  return names;
}

std::array<LayerMask, mostLayers>& Meetings() {
  static std::array<LayerMask, mostLayers> all = [] {
    std::array<LayerMask, mostLayers> masks;
    masks.fill(LayerMask::All());
    return masks;
  }();
  return all;
}

}  // namespace

Tag::Tag(std::string_view name) : number(TagNames().Number(name)) {}
const std::string& Tag::Name() const { return TagNames().Name(number); }

Layer::Layer(std::string_view name) : number(LayerNames().Number(name)) {}
const std::string& Layer::Name() const { return LayerNames().Name(number); }
Layer Layer::Numbered(int number) {
  assert(number >= 0 && size_t(number) < mostLayers);
  Layer layer;
  layer.number = uint8_t(number);
  return layer;
}

LayerMask LayersThatMeet(Layer layer) { return Meetings()[layer.Number()]; }
bool LayersMeet(Layer a, Layer b) { return LayersThatMeet(a).Has(b); }
void SetLayersMeet(Layer a, Layer b, bool meet) {
  // Both rows change, so either order of asking gives one answer: for layers 3 and 5, row 3 gets
  // bit 5 and row 5 gets bit 3.
  auto set = [meet](LayerMask& mask, Layer layer) {
    uint32_t bit = 1u << layer.Number();
    mask.bits = meet ? mask.bits | bit : mask.bits & ~bit;
  };
  set(Meetings()[a.Number()], b);
  set(Meetings()[b.Number()], a);
}

std::string TextForm<LayerMask>::ToText(const LayerMask& mask) {
  if (mask == LayerMask::All()) return "All";
  std::string text;
  // A bit whose number has no name yet is left out of the text.
  for (size_t i = 0; i < LayerNames().Count(); ++i)
    if (mask.Has(Layer::Numbered(int(i)))) text += (text.empty() ? "" : ", ") + LayerNames().Name(i);
  return text;
}

// With Enemy as 1 and Building as 2, "Enemy, Building" gives 2 | 4 = 6. An unknown name is
// registered on the way, which throws once all 32 are taken.
bool TextForm<LayerMask>::FromText(LayerMask& mask, std::string_view text) {
  mask = text == "All" ? LayerMask::All() : LayerMask();
  if (text == "All") return true;
  while (!text.empty()) {
    size_t end = std::min(text.find(','), text.size());
    std::string_view name = Trimmed(text.substr(0, end));
    if (!name.empty()) mask.bits |= 1u << Layer(name).Number();
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return true;
}

}  // namespace Engine
