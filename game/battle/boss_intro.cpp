/*
 * Plays the introduction as a chain of timed steps. Show swaps the main camera for this object and
 * starts the music, MoveCamera sets off the camera, the banner and the bosses' animations,
 * HideImgBoss takes the banner away, and DestroyIntro gives the camera and the stage music back.
 * Each step starts the next one's delay, so times of 1, 3 and 1 seconds end it 5 seconds after
 * Show.
 */
#include "game/battle/boss_intro.h"

#include "engine/animation/clip_player.h"
#include "engine/cameras/camera_group.h"
#include "engine/cameras/camera_path.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/textures/texture.h"
#include "engine/particles/particles.h"
#include "engine/ui/label.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/sound/music_change.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/boss_states.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"

namespace Varnholt {

constexpr float twiceAsFarFor = 3;  // metres from the middle of several bosses to the farthest

static void HoldStageMusic(bool isHeld) {
  if (PVEManager::Exists()) PVEManager::Instance()->pveMapLoader->stopMusic = isHeld;
}

void BossIntro::OnStart() {
  // Show may have run before this, and its intro must not be hidden again.
  if (!isShown) node->SetActive(false);
}

void BossIntro::OnFrame() {
  if (!path || !path->IsEnabled()) return;
  path->node->SetPosition(group->node->Position());
  // A lone boss with radius 0 keeps the path at scale 1; a group with radius 3 doubles it.
  path->node->SetLocalScale(1 + group->Radius() / twiceAsFarFor);
}

Task<> BossIntro::Show(std::vector<Ref<BaseMonster>> bosses) {
  isShown = true;
  _bosses = std::move(bosses);
  if (Camera* camera = MainCamera()) _mainCam = camera->node;
  if (_mainCam) _mainCam->SetActive(false);
  node->SetActive(true);
  group->Clear();
  for (const Ref<BaseMonster>& boss : _bosses) group->Add(boss->node);
  group->OnLate(), OnFrame();  // the first picture is taken before theirs
  if (nameText && !_bosses.empty())
    if (const auto* row = CacheGameConfigs::Get().FindCharacter(_bosses.front()->id))
      nameText->SetText(Localized(row->slug));
  imgBoss->SetActive(false);
  After("MoveCamera", timeMoveCamera);
  HoldStageMusic(true);
  if (SoundManager::instance) SoundManager::instance->PlayMusicBackground(introAudio, nullptr, true);

  // The level counts from 0 and the dictionary from 1, so level 0 finds entry 1.
  const AssetId<Sprite>* name = dictBossNameSprites.Find(PVEDataManager::GetCurrentRPGLevel().level + 1);
  if (!name || !nameParticleSystem) co_return;
  Ref<Sprite> sprite = co_await InSceneAssetManager::Instance()->LoadAssetAsync(*name);
  // The steps go on while the picture loads, so the intro may be over by now.
  if (IsAlive()) nameParticleSystem->SetSprite(sprite);
}

void BossIntro::MoveCamera() {
  animation->Play();
  imgBoss->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Negative_Large_Impact_03.ogg");
  After("HideImgBoss", timeHideBoss);
  // A boss that is gone, or has no intro state, is passed over.
  for (const Ref<BaseMonster>& boss : _bosses)
    if (boss && boss->introState) boss->introState->StartPlayIntroAnim();
}

void BossIntro::HideImgBoss() {
  imgBoss->SetActive(false);
  After("DestroyIntro", timeDestroy);
}

void BossIntro::DestroyIntro() {
  if (_mainCam) _mainCam->SetActive(true);
  Destroy(node);
  HoldStageMusic(false);
}

}  // namespace Varnholt
