#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

enum class ChestType : int;

/// What may come out of a chest, and how often.
class ShowChestInfo : public FastSingleton<ShowChestInfo> {
public:
  void ShowInfo(ChestType type);

private:
  FIELDS(ShowChestInfo)
};

}  // namespace Varnholt
