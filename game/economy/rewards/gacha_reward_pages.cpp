/*
 * Shows many drawn rewards page by page, on tiles that appear one after another with a sound. The
 * base class decides the range of each page and calls ShowPage, which builds the tiles and starts
 * Reveal; Finish cuts that short.
 */
#include "game/economy/rewards/gacha_reward_pages.h"

#include "game/core/sound/sound_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/item_reward_battle.h"

namespace Varnholt {

constexpr float pitchPerTile = 0.04f;  // from tile to tile

void GachaRewardPages::Show(std::vector<GameResource> drawn, Callback<> acClose) {
  rewards = std::move(drawn);
  // The rewards must be stored by now, as ShowPage reads them.
  ShowPages(rewards.size(), std::move(acClose));
}

void GachaRewardPages::ShowPage(size_t first, size_t last) {
  tiles.clear();
  for (size_t i = first; i < last; ++i)
    tiles.emplace_back(Copy(tile, parentListRw.Get()))->SetData(rewards[i], false, true, true);
  // With the defaults, 12 tiles keep full size and 13 shrink to 0.68.
  parentListRw->SetLocalScale(int(last - first) > mostLarge ? smallScale : 1);
  // An old routine would go on with the new page's tiles but its own `first`.
  revealing.Stop();
  revealing = StartRoutine(Reveal(first));
}

static void ShowTile(const Ref<ItemRewardBattle>& tile) {
  if (tile) tile->node->FindChild("Visual")->SetActive(true);
}

void GachaRewardPages::Finish() {
  revealing.Stop();
  for (const Ref<ItemRewardBattle>& shown : tiles) ShowTile(shown);
}

Routine GachaRewardPages::Reveal(size_t first) {
  for (size_t i = 0; i < tiles.size(); ++i) {
    co_await RealSeconds(delayEachItem);
    ShowTile(tiles[i]);
    const bool isPrecious = SpriteDataManager::Instance()->GetRarityGamResource(rewards[first + i]) >= GameRarity::Epic;
    // The pitch climbs along the page: the fifth tile, with i = 4, sounds at 1.16.
    if (SoundManager::instance) SoundManager::instance->PlayRewardLands(isPrecious, 1 + pitchPerTile * float(i));
  }
}

}  // namespace Varnholt
