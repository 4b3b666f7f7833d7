#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class Label;
class Rectangle;
class ScrollView;
}  // namespace Engine

namespace Varnholt {

class HeroShopAnimController;
class ItemUIShop;
class ItemUIShopGachaPack;
class ShopUITimerCooldownLabel;
struct ShopPackData;

/// The shop's tab: sections of packs under each other, the chests, and the team that looks around there. It opens at
/// the section that was asked for (`GameEventManager::shopTargetShow`), else at its top.
class UIShopManager : public Singleton<UIShopManager> {
public:
  // Each builds a section anew. What can't be shown is left out.
  /// Only the first offer that wasn't bought yet shows.
  void InitListItemBig(const std::vector<ShopPackData>& packs);
  void InitListItemChapterPack(const std::vector<ShopPackData>& packs);
  void InitListItemGrid();
  /// Power for the heroes that the player has, and the heroes whom he doesn't have.
  void UpdateCharacterPacks();
  void ReloadGridSpecialPack();
  /// Wherever it was bought.
  void DropWhatWasBought();

  /// Goes to the section that was asked for.
  void CheckScroll();
  void ScrollToGemPacks();

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void BuildSections();
  void InitListItem();
  Routine Open();
  void ShowTeam();
  /// None when there is nothing to show of the pack.
  ItemUIShop* AddTile(const Ref<ItemUIShop>& model, const Ref<Node>& list, const ShopPackData& pack, int index = 0);
  void Fill(const Ref<Node>& list, const Ref<ItemUIShop>& model, const std::vector<ShopPackData>& packs);
  void LoadPrice(const std::string& productId, Callback<const std::string&> setPrice);

  void ReloadLayout();
  void ScrollToItem(const Ref<Rectangle>& target);
  void ScrollToTop();
  /// Of the view, with the target at its upper edge.
  float PositionOf(const Rectangle& target) const;
  void PointAtChest();

  // Where the tiles of each section go, and its title.
  Ref<Node> parentListContentBig, parentListContentChapterPack, parentListContentGridAds, parentListContentGridBundle,
      parentListContentGridCharacterPack, parentListContentGridSupperPack, parentListContentGridSpecialPack;
  Ref<Label> textContentGridAds, textContentGridBundle, textContentGridCharacterPack, textContentGridSupperPack,
      textContentGridSpecialPack;
  Ref<ItemUIShop> itemFullSize, itemAds, itemBundle, itemCharacterPack, itemSupperPack, itemSpecialPack,
      itemChapterPack;
  Ref<Node> listPackLimit, listChapterPack, adsGroup;  // sections that may be missing
  Ref<ScrollView> scrollRect;
  Ref<Rectangle> contentAll;
  // Sections to begin at.
  Ref<Rectangle> scrollListContentGridSupperPack, scrollListContentGridCharacterPack, scrollListContentGridSpecialPack,
      scrollListContentGachaPack;
  Ref<ShopUITimerCooldownLabel> specialPackCooldown;
  Ref<ItemUIShopGachaPack> shopGachaPack;  // that a new player is led to
  Ref<HeroShopAnimController> showcase;
  FIELDS(UIShopManager, parentListContentBig, parentListContentChapterPack, parentListContentGridAds,
         parentListContentGridBundle, parentListContentGridCharacterPack, parentListContentGridSupperPack,
         parentListContentGridSpecialPack, textContentGridAds, textContentGridBundle, textContentGridCharacterPack,
         textContentGridSupperPack, textContentGridSpecialPack, itemFullSize, itemAds, itemBundle, itemCharacterPack,
         itemSupperPack, itemSpecialPack, itemChapterPack, listPackLimit, listChapterPack, adsGroup, scrollRect,
         contentAll, scrollListContentGridSupperPack, scrollListContentGridCharacterPack,
         scrollListContentGridSpecialPack, scrollListContentGachaPack, specialPackCooldown, shopGachaPack, showcase)

  bool initialized = false;
  std::vector<int> boughtThen;  // the packs that the player had when the tiles were built
};

}  // namespace Varnholt
