#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

enum class ChestType : int;

/// How often a chest holds what.
class ShowChestInfo : public Singleton<ShowChestInfo> {
public:
  void ShowInfo(ChestType type);

  void OnStart() override;

private:
  void Close();

  std::vector<Ref<Button>> btnClose;
  Ref<Node> content;
  Ref<Node> contentSliver, contentObsidian;  // pictures
  std::vector<Ref<Label>> txtNameChest;
  std::vector<Ref<Label>> txtDropRateCommon, txtDropRateRare, txtDropRateEpic, txtDropRateLegendary;  // each in a line
  FIELDS(ShowChestInfo, btnClose, content, contentSliver, contentObsidian, txtNameChest, txtDropRateCommon,
         txtDropRateRare, txtDropRateEpic, txtDropRateLegendary)
};

}  // namespace Varnholt
