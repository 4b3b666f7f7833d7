#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseRelicCard;
class CardDetailPanel;
class CardDrawAnimation;
struct RelicUnlockedData;

/// The relics' tab: all there are, and the roll that brings the next one. A new player's first roll is free, and brings
/// what it was meant to.
class RelicCardCanvas : public FastSingleton<RelicCardCanvas> {
public:
  static bool IsRollFree();
  /// The player has seen what a roll has brought.
  void EndShow();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void InitCards();
  void AddCard(int id);
  void ShowCardDetails(const RelicUnlockedData& data);
  void SetupButtons();
  void UpdatePriceText();
  void CheckTut();

  void RollCard();
  bool PayForRoll();
  void Report(const RelicUnlockedData& won) const;
  Routine IEPlaySound();
  void StopSound();

  Ref<Node> relicCardUIPrefab;  // a button around a card
  Ref<Node> emptyCardUIPrefab;  // room for one more at the end
  Ref<Node> relicCardContainer;
  Ref<CardDrawAnimation> cardDrawAnimation;
  Ref<CardDetailPanel> cardDetailPanel;
  Ref<Button> rollBtn, allRelicsUnlockedBtn, backBtn;
  Ref<Label> rollPriceText;
  Ref<Node> coin;  // beside a price
  Ref<BaseRelicCard> customCard;
  float timePlayMusic = 3;  // seconds without any, for the sound of a roll
  FIELDS(RelicCardCanvas, relicCardUIPrefab, emptyCardUIPrefab, relicCardContainer, cardDrawAnimation, cardDetailPanel,
         rollBtn, allRelicsUnlockedBtn, backBtn, rollPriceText, coin, customCard, timePlayMusic)

  static constexpr int none = -1;
  int _sfxChannel = none;  // of a roll; meanwhile there is no music
  RoutineHandle sound;
};

}  // namespace Varnholt
