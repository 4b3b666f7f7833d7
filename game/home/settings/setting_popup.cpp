/*
 * Connects the settings widgets to the stored preferences and to the managers that apply them.
 * OnStart prepares widgets and listeners, leaving the account and social buttons to their own
 * functions, and OnEnable refreshes sound, music and rewards whenever the popup is enabled. A
 * click on sound or music stores the new value, updates the button and passes the value to
 * SoundManager.
 */
#include "game/home/settings/setting_popup.h"

#include "engine/animation/animator.h"
#include "engine/files/device.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/look/quality_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/settings/credit_popup.h"
#include "game/home/settings/quality_button.h"

namespace Varnholt {

static void Show(const Ref<Animator>& button, bool isOn) { button->SetTrigger(isOn ? "on" : "off"); }

void SettingPopup::OnStart() {
  // The data holds an "off" flag, so the toggle shows its opposite. The start value is set before
  // the listener is added, since SwitchUltimateBanner would save all data for it.
  toggleUltimateBanner->SetOnSilently(!CoreData::Instance()->globalData.isOffUltimateBanner);
  toggleUltimateBanner->changed.Add(this, &SettingPopup::SwitchUltimateBanner);
  // With five buttons and three levels the last two buttons are hidden and removed, so that each
  // remaining index has a level. This has to come before LoadData and the listener loop, which
  // work with those indices.
  while (qualityButtons.size() > QualityManager::Instance()->levels.size()) {
    qualityButtons.back()->node->SetActive(false);
    qualityButtons.pop_back();
  }
  LoadData();
  btnClose->clicked.Add(this, [this] { Close(); });
  btnMusic->clicked.Add(this, [this] { MusicClick(); });
  btnSound->clicked.Add(this, [this] { SoundClick(); });
  for (int i = 0; i < int(qualityButtons.size()); ++i)
    qualityButtons[i]->AddListener([this, i] { HandleClickBtnQuality(i); });
  btnCredit->clicked.Add(this, &SettingPopup::OpenCreditPopup);
  LocalizationManager::instance->onLanguageChange.Add(this, &SettingPopup::ShowVersion);
  ListenToAccountButtons();
  ListenToSocialButtons();
  HandleLoginChange();
}

void SettingPopup::OnEnable() {
  PopupUI::OnEnable();
  // Closes a question left open when the popup was last hidden, and cancels a pending change of
  // account with it.
  CloseMessagePopup();
  LoadSound(PlayerPrefsData::GetSoundSetting());
  LoadMusic(PlayerPrefsData::GetMusicSetting());
  CheckReward();
  CoreAnalytic::SafeLogEvent(false, EventName::setting_popup_appear);
}

void SettingPopup::LoadData() {
  LoadSound(PlayerPrefsData::GetSoundSetting());
  LoadMusic(PlayerPrefsData::GetMusicSetting());
  // Goes through the click handler, so the stored level is both ticked and applied. An index
  // without a button changes nothing.
  HandleClickBtnQuality(PlayerPrefsData::GetQualitySetting());
  ShowVersion();
}

void SettingPopup::ShowVersion() { txtVersion->SetText(Localized("SETTINGS_VERSION", {Device::AppVersion()})); }

void SettingPopup::OpenCreditPopup() { creditPopup->node->SetActive(true); }

void SettingPopup::LoadSound(bool isOn) { Show(btnSoundAnimator, isOn); }
void SettingPopup::LoadMusic(bool isOn) { Show(btnMusicAnimator, isOn); }

void SettingPopup::SoundClick() {
  const bool isOn = !PlayerPrefsData::GetSoundSetting();
  PlayerPrefsData::SetSoundSetting(isOn);
  LoadSound(isOn);
  SoundManager::instance->TurnSfxBackground(isOn);
  CoreAnalytic::SafeLogEvent(false, EventName::sound_config, {{EventParam::is_on, isOn}});
}

void SettingPopup::MusicClick() {
  const bool isOn = !PlayerPrefsData::GetMusicSetting();
  PlayerPrefsData::SetMusicSetting(isOn);
  LoadMusic(isOn);
  SoundManager::instance->TurnMusicBackground(isOn);
  CoreAnalytic::SafeLogEvent(false, EventName::music_config, {{EventParam::is_on, isOn}});
}

void SettingPopup::HandleClickBtnQuality(int index) {
  if (index < 0 || index >= int(qualityButtons.size())) return;
  // Unticking comes first because a click on the current level unticks and ticks the same button,
  // which has to end up ticked.
  if (_curQualityButton) _curQualityButton->UnTick();
  _curQualityButton = qualityButtons[index];
  _curQualityButton->Tick();
  QualityManager::Instance()->SwitchQualityByLevel(index);
}

void SettingPopup::SwitchUltimateBanner(bool isOn) {
  CoreData::Instance()->globalData.isOffUltimateBanner = !isOn;
  CoreData::Instance()->SaveAllData();
}

}  // namespace Varnholt
