/*
 * Marks the own entry, fills the list, and scrolls to that entry after a short pause.
 */
#include "game/pvp/league/player_board.h"

#include "game/backend/qov_app.h"
#include "game/home/player/player_name.h"

namespace Varnholt {

constexpr float pauseBeforeScroll = 0.25f, scrollTime = 0.5f;  // seconds

void PlayerBoard::TakeOwnProfile(BoardEntry& entry) {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  entry.isMyPlayer = std::to_string(entry.playerId) == app.id;
  if (!entry.isMyPlayer || !app.profile) return;
  entry.avatarId = app.AvatarId();
  if (const std::string name = PlayerName::Own(); !name.empty()) entry.nickName = name;
}

void PlayerBoard::Show(std::vector<BoardEntry> entries) {
  const auto own = std::ranges::find(entries, true, &BoardEntry::isMyPlayer);
  // Worked out before the entries are moved into the list, which leaves the iterator useless.
  const int place = own == entries.end() ? -1 : int(own - entries.begin());
  node->SetActive(true);
  SetItems(std::move(entries));
  // An older scroll would still be heading for a place in the last list.
  StopAllRoutines();
  if (place >= 0) StartRoutine(ScrollTo(place));
}

Routine PlayerBoard::ScrollTo(int item) {
  co_await RealSeconds(pauseBeforeScroll);
  const float hidden = ContentSize().y - ViewportSize().y;
  // Everything is in view already, and the division below would be by zero.
  if (hidden <= 0) co_return;
  const float from = NormalizedPosition().y;
  // 1 is the top, 0 the bottom. With content of 1000, a view of 400 and the row's middle at 500,
  // it is 1 - 300 / 600 = 0.5.
  const float to = 1 - std::clamp(MiddleOf(item) - ViewportSize().y / 2, 0.0f, hidden) / hidden;
  for (float elapsed = 0; elapsed < scrollTime && !IsDragged();) {
    elapsed += Time::Frame();
    SetNormalizedPosition({0, glm::mix(from, to, std::min(1.0f, elapsed / scrollTime))});
    co_await NextFrame();
  }
}

}  // namespace Varnholt
