/// The icons of content/icons.yaml, as sprites. Those that are asked for gather on sheets, and the pixels of a sheet
/// are read when it is first drawn: an icon that nobody shows costs next to nothing, however many there are.
#include <bit>
#include <filesystem>

#include "engine/assets/asset_store.h"
#include "engine/assets/files.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/textures/texture.h"
#include "engine/graphics/window.h"

namespace Engine {

namespace {

constexpr int iconSide = 128, artSide = 256, cellMargin = 2;  // pixels, as tools/icons.py draws them
constexpr int widestNarrowScreen = 720;
constexpr int sheetSide = 1024;

std::string FileOfIcon(std::string_view name) { return "icons/" + std::string(name) + ".png"; }
int SideOfIcon(std::string_view name) { return name.starts_with("art_") ? artSide : iconSide; }

/// A narrow screen has no use for the largest.
int CopiesNeverSeen() { return Window::Size().x <= widestNarrowScreen; }

class IconSheet : public Texture {
public:
  explicit IconSheet(int cellSide) : cellSide(cellSide) { size = Int2(sheetSide), shrinks = true; }
  ~IconSheet() override { Forget(); }

  unsigned Number() const override {
    if (context != Gpu::Context() || skipped != CopiesNeverSeen()) BeginAnew();
    while (shown < int(names.size())) Show(shown++);
    return number;
  }

  /// In pixels from the top left.
  Int2 CornerOf(int cell) const { return Int2(cell % cellsInRow, cell / cellsInRow) * cellSide; }
  bool HasRoomFor(int side) const { return side == cellSide && int(names.size()) < cellsOnSheet; }

  const int cellSide;
  std::vector<std::string> names;  // by cell

private:
  void Forget() const {
    if (number && context == Gpu::Context()) glDeleteTextures(1, &number), Gpu::ForgetState();
  }

  void BeginAnew() const {
    Forget();
    context = Gpu::Context(), skipped = CopiesNeverSeen(), shown = 0;
    glGenTextures(1, &number);
    Gpu::BindTexture(Gpu::uploadSlot, number);
    glTexStorage2D(GL_TEXTURE_2D, cellCopies - skipped, GL_RGBA8, size.x >> skipped, size.y >> skipped);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    const std::vector<std::byte> clear(
        size_t(4 * cellSide * cellSide));  // a small icon shows a little of its neighbours
    for (int cell = int(names.size()); cell < cellsOnSheet; ++cell)
      for (int copy = 0; copy < cellCopies; ++copy) Put(cell, copy, clear.data());
  }

  void Show(int cell) const {
    const std::string file = FileOfIcon(names[size_t(cell)]);
    const Bytes data = PackedFile(file).value();
    const ReadyPicture picture = ReadyPicture::Is(data) ? ReadyPicture(data) : ReadyPicture();
    if (picture.Size() != Int2(cellSide)) throw std::runtime_error(file + " is no icon");
    Gpu::BindTexture(Gpu::uploadSlot, number);
    picture.ForEachCopy([&](int copy, Int2, const std::byte* pixels) { Put(cell, copy, pixels); });
  }

  void Put(int cell, int copy, const std::byte* pixels) const {
    if (copy < skipped) return;
    const Int2 corner = CornerOf(cell);
    glTexSubImage2D(GL_TEXTURE_2D, copy - skipped, corner.x >> copy, (size.y - corner.y - cellSide) >> copy,
                    cellSide >> copy, cellSide >> copy, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  }

  const int cellsInRow = sheetSide / cellSide, cellsOnSheet = cellsInRow * cellsInRow;
  const int cellCopies = std::bit_width(unsigned(cellSide));  // down to one pixel
  mutable unsigned number = 0;
  mutable int context = -1;
  mutable int skipped = 0;  // of the copies, the largest first
  mutable int shown = 0;    // so many cells has the graphics processor
};

/// An icon keeps its cell, also while its sprite is gone.
std::pair<IconSheet*, int> CellOf(std::string_view name) {
  static std::vector<Ref<IconSheet>> sheets;
  std::erase_if(sheets, [](const Ref<IconSheet>& sheet) { return !sheet; });
  for (const Ref<IconSheet>& sheet : sheets)
    if (auto place = std::find(sheet->names.begin(), sheet->names.end(), name); place != sheet->names.end())
      return {sheet.Get(), int(place - sheet->names.begin())};
  const int side = SideOfIcon(name);
  const auto open = std::ranges::find_if(sheets, [&](const Ref<IconSheet>& sheet) { return sheet->HasRoomFor(side); });
  IconSheet* sheet = open != sheets.end() ? open->Get() : nullptr;
  if (!sheet) AssetStore::Get().Adopt(sheet = sheets.emplace_back(new IconSheet(side)).Get(), "");
  sheet->names.emplace_back(name);
  return {sheet, int(sheet->names.size()) - 1};
}

bool IconExists(std::string_view name) { return HasPackedFile(FileOfIcon(name)); }

Asset* MakeIcon(std::string_view name) {
  auto [sheet, cell] = CellOf(name);
  auto* icon = new Sprite;
  icon->texture = sheet;
  icon->region = {Vec2(sheet->CornerOf(cell) + cellMargin), Vec2(sheet->cellSide - 2 * cellMargin)};
  return icon;
}

std::vector<std::string> IconNames() {
  std::vector<std::string> names;
  for (const std::string& file : PackedFiles("icons")) names.push_back(std::filesystem::path(file).stem());
  return names;
}

}  // namespace

ASSET_MAKER(icons, Sprite, IconExists, MakeIcon, IconNames)

}  // namespace Engine
