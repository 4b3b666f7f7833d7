#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// A shop pack around one hero, and when it is offered.
struct CharacterPack {
  std::string packId;
  int characterId = 0;
  int chapterShow = 0, round = 0;
  int rateShow = 0;  // weight among the packs that may be offered
  FIELDS(CharacterPack, packId, characterId, chapterShow, round, rateShow)
};

class DataShowCharacterPack : public Asset {
public:
  int minChapter = 2;
  std::vector<CharacterPack> dataShowPack;

private:
  FIELDS(DataShowCharacterPack, minChapter, dataShowPack)
};

}  // namespace Varnholt
