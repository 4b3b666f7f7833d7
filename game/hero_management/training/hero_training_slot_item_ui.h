#pragma once
#include "game/hero_management/training/trained_hero_ui.h"

namespace Engine {
class Button;
}

namespace Varnholt {

struct GameResource;
struct TrainingHeroSlotData;

/// A place at the training ground: for sale, free, picked for somebody, or with a hero and how far he has come.
class HeroTrainingSlotItemUI : public TrainedHeroUI {
public:
  void SetData(int slotId);
  void ReloadData() { SetData(slotId); }
  int SlotId() const { return slotId; }

  /// Picked for this place since the screen opened, and kept for the next start; 0 for nobody.
  int HeroSelected() const { return heroSelected; }
  void SelectHero(int heroId);
  void LeaveHero() { heroSelected = 0; }

  void OnStart() override;

private:
  void LoadDataLocked();
  Task<> LoadPriceIcon(GameResource price);
  void LoadDataHero(const TrainingHeroSlotData& slot);
  void LoadHero(int heroId);
  void Refresh();

  Ref<Button> btnAddHero, btnHero, lockObject;
  Ref<Node> contentHero, price;
  Ref<ImageView> iconPrice;
  Ref<Label> txtPrice;
  FIELDS(HeroTrainingSlotItemUI, btnAddHero, btnHero, lockObject, contentHero, price, iconPrice, txtPrice)

  int slotId = 0, heroSelected = 0;
};

}  // namespace Varnholt
