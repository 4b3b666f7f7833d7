#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseCard;
class BattleCardUI;
class CardDB;

/// A gallery for those who write cards: each as an offer would show it.
class CardCollection : public Component {
public:
  void OnStart() override;

private:
  std::vector<Ref<BaseCard>> cards;
  Ref<CardDB> cardDb;  // all of its cards come before those
  Ref<BattleCardUI> testCardUiPrefab;
  Ref<Node> scrollViewContent;
  FIELDS(CardCollection, cards, cardDb, testCardUiPrefab, scrollViewContent)
};

}  // namespace Varnholt
