/*
 * Reads the story into a table of parts and runs one part at a time on the canvas. ShowDialog
 * stores the caller's callback and hands the code to the canvas, which fetches the lines through
 * LoadDialog. When the canvas closes, for whatever reason, it calls OnDialogEnd, and that releases
 * the callback.
 */
#include "game/home/story/dialog_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/graphics/textures/texture.h"
#include "engine/input/keys.h"
#include "game/core/analytics/core_analytic.h"
#include "game/home/story/dialog_canvas.h"

namespace Varnholt {

// One entry of the JSON list; its code becomes the key in dialogDict.
struct DialogCutScene {
  std::string dialogueCode;
  DialogManager::Lines lines;
  FIELDS(DialogCutScene, dialogueCode, lines)
};

// ---- the lines

void DialogManager::OnStart() { LoadFromJson(dialogJson); }

void DialogManager::LoadFromJson(const Ref<TextAsset>& json) {
  if (!json) return Log("there is no story to tell");
  Fill(json->text);
}

void DialogManager::LoadFromJson(const std::string& path) {
  const std::optional<std::string> text = Files::Read(path);
  if (!text) return Log("there is no story in " + path);
  Fill(*text);
}

// Adds to what is there, and a scene with a known code replaces the older one. The whole text is
// parsed before the first scene is stored, so text that can't be parsed leaves the table as it
// was.
void DialogManager::Fill(const std::string& text) {
  try {
    for (DialogCutScene& scene : FromJson<std::vector<DialogCutScene>>(text))
      dialogDict[scene.dialogueCode] = std::move(scene.lines);
  } catch (...) {
    LogError("the story can't be read", std::current_exception());
  }
}

const DialogManager::Lines* DialogManager::LoadDialog(const std::string& code) const { return dialogDict.Find(code); }

Ref<Sprite> DialogManager::GetHeroAvatar(const std::string& heroId) const {
  if (const Ref<Sprite>* found = dictHeroAvatar.Find(heroId)) return *found;
  LogError("Hero avatar for '" + heroId + "' not found.");
  return nullptr;
}

// ---- on the screen

void DialogManager::ShowDialog(int stepShow, const std::string& code, Callback<> callback) {
  // Checked first, so an unknown code runs its callback without disturbing a part that is on the
  // screen.
  if (!dialogDict.Find(code)) {
    Log("the story has no part " + code);
    return callback();
  }
  // Ends a part that is still open and so runs its callback, before the next line overwrites it.
  CloseDialog();
  onComplete = std::move(callback);
  CoreAnalytic::SafeLogEvent(false, EventName::dialogue_start,
                             {{EventParam::chapter_no, chapter}, {EventParam::start_trigger, stepShow}});
  dialogCanvas->LoadDialog(code);
}

void DialogManager::CloseDialog() { dialogCanvas->CloseDialog(); }
// Emptied before it runs: the callback may start another part, and clearing afterwards would lose
// the new one.
void DialogManager::OnDialogEnd() { std::exchange(onComplete, nullptr)(); }

void DialogManager::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::L)) ShowDialog(0, dialogCode, nullptr);
}

}  // namespace Varnholt
