#pragma once
#include "engine/routines/task.h"
#include "game/home/offers/home_iap_pack_handler.h"

namespace Engine {
class ImageView;
}

namespace Varnholt {

class ModelView;

/// A hero in the flesh, and the pack that brings them, or makes them stronger when the player has them already.
class CharacterPackHandler : public HomeIAPPackHandler {
public:
  /// This pack, a product id, is the next one to be shown.
  static void ForcePack(const std::string& packId);
  /// Empty before the first one.
  static std::string LastPack();

protected:
  void ShowPack() override;
  bool EndsStarterOffer() const override { return true; }
  void OnBuySuccess() override;

private:
  struct Offer;
  static Offer OfferOf(const std::string& packId);
  void ShowOffer(const std::string& packId);
  Task<> ShowHero(int heroId);

  Ref<ImageView> iconName;
  Ref<Label> txtPriceIapFake;
  Ref<Node> icePack, gunPack, bladePack, teslaPack;  // what lies behind the hero
  Ref<Node> unlockBanner, sale;
  Ref<ModelView> view;
  Ref<Node> heroParent;  // in its studio
  FIELDS(CharacterPackHandler, iconName, txtPriceIapFake, icePack, gunPack, bladePack, teslaPack, unlockBanner, sale,
         view, heroParent)
};

}  // namespace Varnholt
