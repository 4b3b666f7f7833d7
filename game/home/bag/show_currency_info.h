#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

enum class CurrencyType : int;

/// What a thing of the wallet is good for. Its own object stays active; `content` is shown and hidden.
class ShowCurrencyInfo : public FastSingleton<ShowCurrencyInfo> {
public:
  void Show(CurrencyType type, bool showAmount);

  void OnStart() override;

private:
  Task<> Load(CurrencyType type, bool showAmount);

  Ref<Button> btnClose;
  Ref<Node> content;
  Ref<Label> currencyName, currencyAmount, currencyType, currencyDes;
  Ref<ImageView> icon;
  Ref<Panel> bgIcon;
  FIELDS(ShowCurrencyInfo, btnClose, content, currencyName, currencyAmount, currencyType, currencyDes, icon, bgIcon)

  int requests = 0;
};

}  // namespace Varnholt
