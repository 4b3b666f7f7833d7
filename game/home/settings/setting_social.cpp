// How SettingPopup pays players who follow the game elsewhere.
#include "engine/app/platform.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/settings/setting_popup.h"

namespace Varnholt {

// One row of the reward table. Button and link are pointers to members, so a single static table
// serves any popup object it is applied to. The flag is the key under which the payment is
// remembered.
struct SettingPopup::Channel {
  OnResumeAction action;
  const char *event, *flag, *location;
  Ref<Button> SettingPopup::* button;
  std::string SettingPopup::* link;

  bool HasPaid() const { return Qov::QovApp::Instance().GetBool(flag, false); }
  void ShowReward(const SettingPopup& popup, bool isThere) const {
    (popup.*button)->node->Child(0)->SetActive(isThere);
  }
};

std::span<const SettingPopup::Channel> SettingPopup::Channels() {
  static constexpr Channel channels[] = {
      {OnResumeAction::ReceiveDiscordReward, EventName::bc_discord_follow, "hasClaimDiscord", "Follow_discord",
       &SettingPopup::btnGetRewardDiscord, &SettingPopup::dcLink},
      {OnResumeAction::ReceiveFacebookReward, EventName::bc_facebook_follow, "hasClaimFacebook", "Follow_faceBook",
       &SettingPopup::btnGetRewardFacebook, &SettingPopup::fbLink},
      {OnResumeAction::ReceiveTiktokReward, EventName::bc_tiktok_follow, "hasClaimTiktok", "Follow_tiktok",
       &SettingPopup::btnGetRewardTiktok, &SettingPopup::ttLink}};
  return channels;
}

void SettingPopup::ListenToSocialButtons() {
  // The listeners keep a reference to their channel. It stays valid because Channels returns a
  // view of a static array, not of a temporary one.
  for (const Channel& channel : Channels())
    (this->*channel.button)->clicked.Add(this, [this, &channel] {
      CoreAnalytic::SafeLogEvent(false, channel.event);
      // Noted before the address is opened, since it is the return of the focus that makes OnFocus
      // pay. A click on another channel before that replaces it.
      resumeAction = channel.action;
      OpenLink(this->*channel.link);
    });
}

void SettingPopup::OpenLink(const std::string& url) { Device::OpenAddress(url); }

void SettingPopup::CheckReward() {
  for (const Channel& channel : Channels()) channel.ShowReward(*this, !channel.HasPaid());
}

void SettingPopup::OnFocus(bool isFocused) {
  if (!isFocused) return;
  // Reading the action also clears it, so one click leads to one payment at most. A return to the
  // game without such a click finds None, which matches no channel.
  const OnResumeAction action = std::exchange(resumeAction, OnResumeAction::None);
  for (const Channel& channel : Channels())
    if (channel.action == action && !channel.HasPaid()) Pay(channel);
}

void SettingPopup::Pay(const Channel& channel) {
  const int gems = Qov::RemoteConfigSDK::Values().gemGetSocial;
  const Qov::GainFor visit(channel.flag);
  // The flag is set only after the gems were added. If AddCurrency returns false, the channel
  // still counts as unpaid, its mark stays, and another click can try again.
  if (!CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, gems, channel.location, channel.location)) return;
  Qov::QovApp::Instance().SetBool(channel.flag, true, true);
  // The mark is switched off in the callback given to the effect, while the flag is already set by
  // then, so HasPaid doesn't depend on the effect.
  CurrencyEffectManager::Instance()->ShowEff({{ItemCategory::Currency, int(CurrencyType::Gem), gems}},
                                             &AreaOf(*(this->*channel.button)->node),
                                             {this, [this, &channel] { channel.ShowReward(*this, false); }});
}

}  // namespace Varnholt
