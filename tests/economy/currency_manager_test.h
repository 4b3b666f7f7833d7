/*
 * Turns wallet events into a text that a test can compare in one go: once awake, the component
 * listens to three events, and its handlers append to one shared string, so the order of arrival
 * is kept along with the content.
 */
#pragma once
#include "game/core/events/event_dispatcher.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// Notes what the wallet tells everybody.
struct Purse : Component {
  void OnWake() override {
    EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &Purse::Show);
    EventDispatcher::RegisterListener(EventID::SpendGold, this, &Purse::Spend);
    EventDispatcher::RegisterListener(EventID::SpendPvpTicket, this, &Purse::SpendTicket);
  }
  void Show(const CurrencyTextMsg& message) {
    heard += "show " + std::to_string(int(message.type)) + ": " + std::to_string(message.amount) + "; ";
  }
  void Spend(const int& amount) { heard += "spend " + std::to_string(amount) + "; "; }
  void SpendTicket() { heard += "spend a ticket; "; }
  std::string heard;
  FIELDS(Purse)
};

}  // namespace Varnholt
