/*
 * Asks the backend for possible opponents, sorts them and copies one row for each. A row remembers
 * its player's id and starts matchmaking with it when picked.
 */
#include "game/devtools/chapters/popup_all_users.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/home/player/ui_player_info.h"

namespace Varnholt {

Task<> PopupAllUsers::ListOpponents() {
  auto opponents = co_await Qov::QovApp::Instance().battleService.GetOpponents();
  // The popup may be gone by the time the answer arrives; a failed request leaves the list empty.
  if (!opponents || !IsAlive()) co_return;
  // Stars decide first, then attacks won, then defences: 5 stars with 2 attacks come before 5
  // stars with 1 attack and 9 defences. Equal players keep the backend's order.
  std::ranges::stable_sort(*opponents, std::greater(), [](const GetPlayerBattleReponseItem& player) {
    return std::tuple(player.star, player.successfullAttack, player.successfulDefense);
  });
  for (const GetPlayerBattleReponseItem& player : *opponents)
    Copy(*item, parentItems.Get())->Get<PopupAllUserItem>()->Setup(player);
}

void PopupAllUserItem::Setup(const GetPlayerBattleReponseItem& player) {
  id = player.id;
  uiPlayerInfo->LoadDataPlayer(player.nickName, player.avatarId, 0);
  labelDefensive->SetText(std::to_string(player.successfulDefense.value_or(0)));
  labelAttack->SetText(std::to_string(player.successfullAttack.value_or(0)));
}

void PopupAllUserItem::OnPick() { NotificationController::instance->ShowStartMatchMakingWithUser(std::to_string(id)); }

}  // namespace Varnholt
