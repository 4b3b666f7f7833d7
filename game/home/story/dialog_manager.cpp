#include "game/home/story/dialog_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/graphics/textures/texture.h"
#include "engine/input/keys.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/home/story/dialog_canvas.h"

namespace Varnholt {

struct DialogCutScene {
  std::string dialogueCode;
  DialogManager::Lines lines;
  FIELDS(DialogCutScene, dialogueCode, lines)
};

const std::string& DialogLine::GetText(std::string_view lang) const {
  constexpr std::pair<std::string_view, std::string DialogLine::*> columns[] = {
      {"Eng", &DialogLine::eng},
      {"RUS", &DialogLine::rus},
      {"JAP", &DialogLine::jap},
      {"CN", &DialogLine::cn},
      {"German", &DialogLine::german},
      {"French", &DialogLine::french},
      {"Spanish", &DialogLine::spanish},
      {"Portuguese", &DialogLine::portuguese},
      {"Indonesian", &DialogLine::indonesian}};
  for (const auto& [name, text] : columns)
    if (name == lang) return this->*text;
  return vn;
}

std::string DialogManager::CurrentLanguage() {
  const auto& texts = LocalizationManager::instance;
  const std::string player = texts ? texts->CurLangID() : LocalizationManager::defaultLanguage;
  if (player == LocalizationManager::defaultLanguage) return "Eng";
  return player == "Vietnamese" ? "VN" : player == "Russian" ? "RUS" : player;
}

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

void DialogManager::Fill(const std::string& text) {
  try {
    for (DialogCutScene& scene : FromJson<std::vector<DialogCutScene>>(text))
      dialogDict[scene.dialogueCode] = std::move(scene.lines);
  } catch (...) {
    LogError("the story can't be read", std::current_exception());
  }
}

DialogManager::Lines* DialogManager::LoadDialog(const std::string& code, const std::string& lang) {
  Lines* lines = dialogDict.Find(code);
  if (!lines) return nullptr;
  for (DialogLine& line : *lines) line.currentDialog = line.GetText(lang);
  return lines;
}

Ref<Sprite> DialogManager::GetHeroAvatar(const std::string& heroId) const {
  if (const Ref<Sprite>* found = dictHeroAvatar.Find(heroId)) return *found;
  LogError("Hero avatar for '" + heroId + "' not found.");
  return nullptr;
}

// ---- on the screen

void DialogManager::ShowDialog(int stepShow, const std::string& code, Callback<> callback, const std::string& lang) {
  if (!dialogDict.Find(code)) {
    Log("the story has no part " + code);
    return callback();
  }
  CloseDialog();
  languageId = lang;
  onComplete = std::move(callback);
  CoreAnalytic::SafeLogEvent(false, EventName::dialogue_start,
                             {{EventParam::chapter_no, chapter}, {EventParam::start_trigger, stepShow}});
  dialogCanvas->LoadDialog(code, lang);
}

void DialogManager::CloseDialog() { dialogCanvas->CloseDialog(); }
void DialogManager::OnDialogEnd() { std::exchange(onComplete, nullptr)(); }

void DialogManager::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::L)) ShowDialog(0, dialogCode, nullptr, languageId);
}

}  // namespace Varnholt
