/*
 * Builds the credits on start by copying the template card into content once for each entry of the
 * config asset, and hides the popup through PopIn when it is closed.
 */
#include "game/home/settings/credit_popup.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"

namespace Varnholt {

void CreditCardUI::SetData(const CreditCardConfig& config) {
  if (config.avatar) imgAvatar->SetSprite(config.avatar);
  txtName->SetText(config.name);
  txtDescription->SetText(config.description);
}

void CreditPopup::OnStart() {
  btnClose->clicked.Add(this, &CreditPopup::Close);
  for (const CreditCardConfig& config : creditsTeamConfig->creditCardConfigs)
    Copy(creditCard, content.Get())->SetData(config);
}

void CreditPopup::Close() { PopIn::Hide(*node); }

}  // namespace Varnholt
