/*
 * Cleans, shows and checks the names of players. Of trims what can't be seen from both ends, Own
 * gives the name to display, and IsAllowed turns down offensive words and tells the player.
 */
#include "game/home/player/player_name.h"

#include "engine/text/font.h"
#include "engine/text/letters.h"
#include "game/backend/qov_app.h"
#include "game/core/texts/black_list_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/new_player_profile.h"
#include "game/home/home_ui.h"

namespace Varnholt::PlayerName {

/// Letters that show nothing, from the first to the last of each range.
constexpr std::pair<uint32_t, uint32_t> blanks[] = {
    {0, ' '},         {0x7f, 0xa0},     {0xad, 0xad},     {0x115f, 0x1160}, {0x1680, 0x1680},
    {0x180b, 0x180f}, {0x2000, 0x200f}, {0x2028, 0x202f}, {0x205f, 0x206f}, {0x2800, 0x2800},
    {0x3000, 0x3000}, {0x3164, 0x3164}, {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}};

/// So do those that no font has.
static bool IsBlank(uint32_t letter) {
  auto holds = [=](const auto& range) { return letter >= range.first && letter <= range.second; };
  return std::ranges::any_of(blanks, holds) || Font::Default().Find(letter).index == 0;
}
// The Unicode block of combining marks, which are drawn onto the letter before them.
static bool IsAccent(uint32_t letter) { return letter >= 0x300 && letter < 0x370; }

std::string Of(std::string_view typed) {
  // Starts as an empty span at the end of the text; if every letter is blank it stays so, and the
  // result is empty.
  size_t from = typed.size(), to = 0;
  for (size_t place = 0; place < typed.size();) {
    const size_t begin = place;
    const uint32_t letter = TakeLetter(typed, place);
    // An accent right behind the kept text is kept with it, even if the font lacks it. One behind
    // a blank, or at the very start, has to pass IsBlank like other letters.
    const bool joins = IsAccent(letter) && from < begin && to == begin;  // the letter before it
    if (!joins && IsBlank(letter)) continue;
    // Blanks between letters survive, since only the ends of the span move: two spaces, "a b" and
    // a space give `from` 2 and `to` 5, which leaves "a b".
    from = std::min(from, begin);
    to = place;
  }
  return std::string(typed.substr(from, to > from ? to - from : 0));
}

std::string Own() {
  const std::string name = Qov::QovApp::Instance().profile->nickName.value_or("");
  return name == newPlayerName ? Localized("HERO_TAB") : name;
}

bool IsAllowed(const std::string& name) {
  // Without a list to ask, every name passes.
  if (!BlackListManager::instance || !BlackListManager::instance->IsContainOffensiveWord(name)) return true;
  HomeUI::Inform("NAME_REFUSED", "OK");
  return false;
}

}  // namespace Varnholt::PlayerName
