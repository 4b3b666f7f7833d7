#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class DropDown;
class InputField;
}  // namespace Engine

namespace Varnholt {

class DataChapterCheatConfig;

/// Brings the player's heroes to what a chapter wants, or one hero to a level.
class CheatTestChapter : public Component {
public:
  /// The player also stands before that chapter, if they hadn't come so far.
  void SetDataChapter();
  void SetDataHero();

  void OnStart() override;

private:
  void ChooseChapter(int option);
  void ChooseHero(int option);

  Ref<DropDown> dropListChapter, dropListHero;
  Ref<Button> btnSetChapter, btnSetHero;
  Ref<InputField> txtHeroLevel;
  Ref<DataChapterCheatConfig> cheatConfig;
  int chapterSelected = 1, heroSelected = 1;  // the chapter from 1
  FIELDS(CheatTestChapter, dropListChapter, dropListHero, btnSetChapter, btnSetHero, txtHeroLevel, cheatConfig,
         chapterSelected, heroSelected)
};

}  // namespace Varnholt
