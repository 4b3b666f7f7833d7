#pragma once
#include "game/data/tables/level_configs.h"

namespace Varnholt {

/// What battles pay in each chapter. Presents, packs and raids are written for the first one, and grow with them.
class ChapterPay {
public:
  ChapterPay() = default;
  explicit ChapterPay(const std::vector<GameRPGLevelDto>& chapters);
  /// As the player's tables say.
  static ChapterPay& Get();

  int Chapters() const { return int(paid.size()); }
  /// Worth as much there as in the first chapter. Of what battles don't pay it is the same.
  GameResource Grown(const GameResource& written, int chapter) const;
  std::vector<GameResource> Grown(std::vector<GameResource> written, int chapter) const;

  // For whoever plays now.
  static GameResource ForPlayer(const GameResource& written);
  static std::vector<GameResource> ForPlayer(std::vector<GameResource> written);

private:
  std::vector<Map<int, int>> paid;  // for a whole chapter, by currency
};

}  // namespace Varnholt
