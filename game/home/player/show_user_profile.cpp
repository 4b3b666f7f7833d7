/*
 * Fetches a player's public profile and fills the panel with name, league, clan and hero icons.
 * ShowProfile awaits the backend, calls the parts that need no waiting, and starts ShowHeroes
 * without awaiting it, so the panel opens while icons may still be loading. Each ShowProfile
 * raises requests, and both coroutines compare their own copy with it after a wait, so that only
 * the latest request writes to the widgets. ShowClan has to follow ShowPlayer, because both write
 * txtName.
 */
#include "game/home/player/show_user_profile.h"

#include "engine/base/log.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/sprite_data_manager.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

void ShowUserProfile::OnStart() {
  backButton->clicked.Add(this, [this] { PopIn::Hide(*content); });
  btnGoMyClan->clicked.Add(this, [] { Log("go my clan"); });
}

Task<> ShowUserProfile::ShowProfile(int64_t userId, bool isShowClan) {
  const int request = ++requests;
  LoadingFX::ToggleIfThere(true);
  const auto player = co_await Qov::QovApp::Instance().profileService.GetPublicProfile(userId);
  LoadingFX::ToggleIfThere(false);
  // Two quick calls get the numbers 1 and 2. When the answer to 1 arrives, requests is already 2,
  // so it is dropped even if it comes in last.
  if (!IsAlive() || request != requests) co_return;
  if (!player) co_return NotificationController::instance->ShowToast(Localized("NOTIF_CHECK_NETWORK"));
  ShowPlayer(*player);
  ShowLeague(*player);
  ShowClan(*player, isShowClan);
  ShowHeroes(player->teamHeroIds).Forget();
  content->SetActive(true);
}

void ShowUserProfile::ShowPlayer(const VnPublicUserProfile& player) {
  const SpriteDataManager& pictures = *SpriteDataManager::Instance();
  // Of those that this version doesn't know yet there is nothing to see.
  txtTitle->SetText(Localized(TextKey("TITLE_", TitleDataManager::Instance()->listTitle.Get(player.titleId))));
  fameAvatar->SetLook(pictures.listFrameSpr.Get(player.frameId));
  countryFlag->SetSprite(pictures.listCountrySpr.Get(player.countryId));
  avatar->SetSprite(pictures.GetAvatarPlayer(player.avatarId));
  txtName->SetText(player.nickName);
  txtPowerTeam->SetText(std::to_string(player.attackerPower));
  // The rate is a fraction: 0.537 becomes 53.7 and is rounded to 54, where a bare cast to int
  // would give 53.
  txtWinRate->SetText(Localized("LEAGUE_WIN_RATE", {int(std::nearbyint(player.mmrWinRate * 100))}));
}

void ShowUserProfile::ShowLeague(const VnPublicUserProfile& player) {
  const GameLeagueRank rank = player.leagueRank.value_or(GameLeagueRank::Unranked);
  iconLeague->SetSprite(SpriteDataManager::Instance()->GetIconRank(int(LeagueHelper::GetTier(rank))));
  txtNameLeague->SetText(LeagueHelper::NameOf(rank));
  mmrText->SetText(std::to_string(int(player.mmr)));
}

void ShowUserProfile::ShowClan(const VnPublicUserProfile& player, bool isShowClan) {
  const UserClan& clan = player.clan;
  const bool isShown = isShowClan && !clan.clanName.empty();
  clanObj->SetActive(isShown);
  if (!isShown) return;
  // Replaces the bare name that ShowPlayer has set: clan "ABC" and nickname "Bob" give "ABC.Bob".
  txtName->SetText(clan.clanName + "." + player.nickName);
  txtNameClan->SetText(clan.clanName);
  txtClanRegency->SetText(clan.clanRegency);
}

Task<> ShowUserProfile::ShowHeroes(std::vector<int> heroes) {
  // Read without raising it, since the icons belong to the profile that started them. A later
  // ShowProfile makes the check in the loop end this run.
  const int request = requests;
  const Ref<ImageView> icons[] = {iconHero1, iconHero2, iconHero3};
  for (size_t i = 0; i < std::size(icons); ++i) {
    const bool isThere = i < heroes.size();
    // A slot without a hero gets a null sprite, so no icon of an earlier profile stays: with two
    // ids the third slot is cleared. Ids after the third are ignored.
    const Ref<Sprite> icon = isThere ? co_await HeroCollectionDB::instance->GetIconHero(heroes[i]) : nullptr;
    if (!IsAlive() || request != requests) co_return;
    icons[i]->SetSprite(icon);
  }
}

}  // namespace Varnholt
