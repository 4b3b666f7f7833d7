/*
 * Fills two lists from the packed files, giving each button its own play action.
 */
#include "tests/trials/jukebox.h"

#include "engine/assets/files.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

// A path without a slash stays whole, since npos plus one wraps to 0.
static std::string NameOf(const std::string& path) { return path.substr(path.find('/') + 1); }

void Jukebox::OnStart() {
  // The asset key is the path without its extension: "music/tide.ogg" becomes "music/tide".
  for (const std::string& file : PackedFiles("music"))
    AddButton(*music, file, [key = file.substr(0, file.rfind('.'))] {
      SoundManager::instance->PlayMusicBackground(&GetAsset<AudioClip>(key), nullptr, true);
    });
  Map<std::string, std::string> all;
  for (const std::string& file : PackedFiles("sounds")) {
    all[file] = NameOf(file);
    AddButton(*effects, file, [name = NameOf(file)] { SoundManager::instance->PlaySingleSound(name); });
  }
  // The map's values are the same names that the buttons captured, so a tap asks for a name handed
  // over here.
  SoundManager::instance->LoadSfx(all);
}

void Jukebox::AddButton(Node& list, const std::string& file, std::function<void()> play) {
  Node* copy = Copy(*button, list.FindChild("Content"));
  copy->GetInChildren<Label>(true)->SetText(NameOf(file));
  copy->Get<Button>()->clicked.Add(std::move(play));
}

}  // namespace Varnholt
