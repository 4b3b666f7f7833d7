#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/assets/files.h"
#include "engine/assets/pack.h"
#include "tools/balance/battle_design.h"
#include "tools/balance/table_check.h"
#include "tools/content/baker.h"
#include "tools/content/photo.h"

/// One of the configuration tables that tools/tables.py made.
static std::string_view TableText(std::string_view name) {
  const Engine::Bytes text = Engine::PackedFile("tables/" + std::string(name)).value_or(Engine::Bytes());
  return std::string_view(reinterpret_cast<const char*>(text.data()), text.size());
}

/// The battle design is read off the maps in the pack. False when the pack has it already.
static bool RenewBattleDesign(const Content::Baking& baking) {
  const std::string design = Varnholt::BattleDesignOf(baking.maps);
  const Engine::Bytes packed = Engine::PackedFile("tables/battle_design").value_or(Engine::Bytes());
  if (std::ranges::equal(packed, std::as_bytes(std::span(design)))) return false;
  const std::string file = baking.media + "/tables/battle_design", beside = baking.pack + ".design";
  std::ofstream(beside, std::ios::binary) << design;
  std::filesystem::rename(beside, file);
  return true;
}

/// Behind the name of the game: as much as any screen between 3:4 and 9:21 shows.
static bool RenewTitle(const Content::Baking& baking) {
  return Content::Renew({"title_view", {1440, 2520}, "pictures/title.jpg"}, baking.media, baking.pack + ".title");
}

/// What is made from the pack itself, so that only a second baking can put it there. False when it is as it was.
/// Several packs may be baked at once from the same media.
static bool RenewWhatIsMadeOf(const Content::Baking& baking) {
  Engine::UseLooseFiles("");
  Engine::Pack::OpenGame(baking.pack);
  const bool isNewTitle = RenewTitle(baking), isNewDesign = RenewBattleDesign(baking);
  Engine::Pack::OpenGame("");
  return isNewTitle || isNewDesign;
}

int main(int count, char** arguments) {
  if (count < 4) {
    std::fprintf(stderr, "content_tool PACK MEDIA CONTENT...: turns the folders CONTENT into the file PACK\n");
    return 2;
  }
  try {
    Content::Baking baking{{arguments + 3, arguments + count}, arguments[2], arguments[1]};
    Engine::UseLooseFiles(baking.media);
    std::vector<std::string> problems = Varnholt::CheckTables(TableText);
    if (problems.empty()) {
      baking.maps = Varnholt::MapsOfCampaign(TableText("campaigns"));
      problems = Content::Bake(baking);
      if (problems.empty() && RenewWhatIsMadeOf(baking)) problems = Content::Bake(baking);
    }
    for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
    return problems.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
