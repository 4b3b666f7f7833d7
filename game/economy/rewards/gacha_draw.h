#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/economy/chest_data_manager.h"

namespace Varnholt {

ENUM(ChestOpenType, Free, Key, Gem, Ads, Mix)

/// One draw from a chest, from the tap to the first card: what pays for it is there, the backend draws, the price is
/// taken, the chest opens. Whatever ends it early costs the player nothing.
struct GachaDraw {
  enum class End { Opened, NoAnswer, NotPaid };
  static constexpr int mostDraws = 10;  // at once

  ChestType chest{};
  int count = 1;
  ChestOpenType openType{};
  bool isReopened = false;  // from the panel of the draw before
  bool initPrice = true;

  static std::optional<GachaDraw> FirstAffordable(const std::vector<GachaDraw>& draws);
  /// There is one at a time, and fingers are kept away from the home screen until it ends. It goes no further once the
  /// screen that asked for it is gone. A backend without an answer has been told to the player then.
  static Task<End> Run(GachaDraw draw, Ref<const Component> asker);
  static bool IsUnderWay();

  static CurrencyType KeyOf(ChestType chest);
  static int KeysFor(ChestType chest);
  /// Of one draw. Without an amount where the shop takes only keys.
  static GameResource GemPriceOf(ChestType chest);

private:
  bool IsFree() const;
  /// Of one draw.
  GameResource Price() const;
  bool IsAffordable() const;
  /// The player has all that was `drawn` when the price could be taken.
  bool Buy(const std::vector<GameResource>& drawn, const DateTime& begun) const;
};

}  // namespace Varnholt
