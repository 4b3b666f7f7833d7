#pragma once
#include "engine/base/map.h"
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Engine {
class Sprite;
class TextAsset;
}  // namespace Engine

namespace Varnholt {

class DialogCanvas;

struct DialogLine {
  /// Whose portrait shows; the part before "_" is the name. The story teller, or blank, is nobody.
  std::string character;
  std::string text;  // its key in the text table
  FIELDS(DialogLine, character, text)
};

/// Holds the lines of every part of the story, and has them shown.
class DialogManager : public Singleton<DialogManager> {
public:
  using Lines = std::vector<DialogLine>;

  Map<std::string, Lines> dialogDict;  // by the code of a part
  int chapter = 0;                     // in which the part is told

  /// The part is seen `stepShow` a battle: 0 before, 1 after. One that isn't there ends at once.
  void ShowDialog(int stepShow, const std::string& code, Callback<> onComplete);
  void CloseDialog();
  /// Runs the callback of the part that was shown, once.
  void OnDialogEnd();

  Ref<Sprite> GetHeroAvatar(const std::string& heroId) const;
  /// None for an unknown code.
  const Lines* LoadDialog(const std::string& code) const;
  void LoadFromJson(const Ref<TextAsset>& json);
  /// A file on disk.
  void LoadFromJson(const std::string& path);

  void OnStart() override;
  void OnFrame() override;

private:
  void Fill(const std::string& text);

  Ref<TextAsset> dialogJson;
  std::string dialogCode;  // for developers: the key L shows it
  Ref<DialogCanvas> dialogCanvas;
  Map<std::string, Ref<Sprite>> dictHeroAvatar;
  FIELDS(DialogManager, dialogJson, dialogCode, dialogCanvas, dictHeroAvatar)

  Callback<> onComplete;
};

}  // namespace Varnholt
