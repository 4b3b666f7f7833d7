/// What the game tells its developer tools, and asks them. Without a tool that listens, as in every run but a
/// developer's, nothing happens.
#pragma once
#include "engine/objects/object.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseBuilding;
class BaseHeroController;

namespace DevTools {

// The fights of a battle, each timed.
void StartRound();
void StopRound();
void EndGame();

// What the player's thumb did in a battle. `ExportActions` writes it into the data folder and ends the recording.
void BeginChapter();
void ExportActions(const std::string& fileName);

// Developer mode went on or off.
void ShowOnBtn(bool show);
void ShowFps();

/// A battle for testers, where heroes hardly die.
bool IsSandbox();
void LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& heroes);
/// Somebody came whose methods developers call.
void RefreshMenu();

// Labels over buildings.
void Subscribe(BaseBuilding& building);
void Unsubscribe(BaseBuilding& building);

}  // namespace DevTools
}  // namespace Varnholt
