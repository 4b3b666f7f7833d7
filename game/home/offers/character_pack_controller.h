#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Offers the heroes' packs, one after the other.
class CharacterPackController : public Singleton<CharacterPackController> {
public:
  /// How often an offer opened by itself today.
  int CharacterPackShowingCount() const;
  void SetCharacterPackShowingCount(int count);
  /// On another day than the profile was last played on, the count begins anew.
  void SetupCharacterPack(int today);

private:
  FIELDS(CharacterPackController)
};

}  // namespace Varnholt
