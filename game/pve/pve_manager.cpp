/*
 * Puts a copy of the current campaign stage's map into the battle scene and plays the music that
 * fits the stage. ChangeState takes the template from PVEDataManager, keeps the PVEGameState found
 * on the copy and has it load itself with the map loader's theme; IsDoneInit stays false until all
 * of that has succeeded. After waiting for a template the manager checks that it is still alive,
 * and otherwise leaves by Cancelled.
 */
#include "game/pve/pve_manager.h"

#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/sound/music_change.h"
#include "game/core/sound/sound_manager.h"
#include "game/map/ship.h"
#include "game/map/themes/theme_config.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

PVEGameState* PVEManager::CurState() const { return _curState ? _curState.Get() : nullptr; }

PVEBossFightManager* PVEManager::BossFightManager() const { return Get<PVEBossFightManager>(); }

Task<> PVEManager::ChangeState(CampaignMapType mapType) {
  IsDoneInit = false;
  currentMapType = mapType;
  if (auto* bosses = BossFightManager()) bosses->ResetData();
  Node* map = co_await PVEDataManager::GetLevelObjectRogueLike();
  if (!IsAlive()) throw Cancelled();
  _curState = Copy(*map, Vec3(0), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot())->Get<PVEGameState>();
  if (!_curState) throw std::runtime_error("the map " + map->name + " has no PVEGameState");
  co_await _curState->LoadMap(pveMapLoader->themeConfig);
  IsDoneInit = true;
}

Task<Ship*> PVEManager::SpawnShip(Vec3 position) {
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(shipRef);
  if (!IsAlive()) throw Cancelled();
  co_return Copy(*model, position, model->LocalRotation(), CoreBattleSceneStuff::EnvironmentRoot())->Get<Ship>();
}

void PVEManager::PlayMusic(const DataRound& round) {
  const AudioArray* choice = dictMusics.Find(round.mapType);
  Ref<AudioClip> clip;
  // The chapters are listed from 1 while level counts from 0: level 4 is matched by an entry 5.
  if (round.isLastRound && std::ranges::count(finalBossChapters, PVEDataManager::GetCurrentRPGLevel().level + 1))
    clip = finalBossAudioClip;
  else if (choice && !choice->clips.empty())
    clip = choice->clips[size_t(engineRandom.Below(int(choice->clips.size())))];
  // Without a clip the ambience isn't touched either, so whatever was playing is left as it is.
  if (!clip || !SoundManager::instance) return;
  SoundManager::instance->PlayMusicBackground(clip, nullptr, true);
  SoundManager::instance->PlayAmbience(choice ? choice->sfx : nullptr);
}

}  // namespace Varnholt
