#pragma once
#include "game/core/popup_ui.h"

namespace Engine {
class Animator;
class Button;
class Label;
class Toggle;
}  // namespace Engine

namespace Varnholt {

class QualityButton;

/// What the player can choose: sound, music, language, how well the game is drawn. Everything holds at once and for
/// good.
class SettingPopup : public PopupUI<SettingPopup> {
public:
  void OnStart() override;
  void OnEnable() override;

private:
  void LoadData();
  void LoadSound(bool isOn);
  void LoadMusic(bool isOn);
  void SoundClick();
  void MusicClick();
  void HandleClickBtnQuality(int index);
  void SwitchUltimateBanner(bool isOn);
  void ShowVersion();

  Ref<Button> btnClose, btnSound, btnMusic;
  Ref<Animator> btnSoundAnimator, btnMusicAnimator;
  std::vector<Ref<QualityButton>> qualityButtons;  // the best level first
  Ref<Label> txtVersion;
  Ref<Toggle> toggleUltimateBanner;
  FIELDS(SettingPopup, btnClose, btnSound, btnMusic, btnSoundAnimator, btnMusicAnimator, qualityButtons, txtVersion,
         toggleUltimateBanner)

  Ref<QualityButton> _curQualityButton;
};

}  // namespace Varnholt
