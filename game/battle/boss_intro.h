#pragma once
#include "engine/assets/asset.h"
#include "game/core/singleton.h"

namespace Engine {
class AudioClip;
class CameraGroup;
class CameraPath;
class ClipPlayer;
class Label;
class Particles;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BaseMonster;

/// Introduces the bosses of a stage with a camera, a banner and music of its own. It waits unseen, and goes when it is
/// over.
class BossIntro : public FastSingleton<BossIntro> {
public:
  Task<> Show(std::vector<Ref<BaseMonster>> bosses);

  void OnStart() override;
  void OnFrame() override;

private:
  void MoveCamera();
  void HideImgBoss();
  void DestroyIntro();

  Ref<CameraGroup> group;
  Ref<ClipPlayer> animation;  // the camera's move
  Ref<CameraPath> path;       // travels with the group
  Ref<Node> imgBoss;
  Ref<Label> nameText;                                          // the first boss's, in the player's language
  Ref<Particles> nameParticleSystem;                            // for a chapter that has a picture to go with it
  float timeMoveCamera = 0, timeHideBoss = 0, timeDestroy = 0;  // seconds, one after the other
  Map<int, AssetId<Sprite>> dictBossNameSprites;                // by chapter, counted from 1
  Ref<AudioClip> introAudio;
  FIELDS(BossIntro, group, animation, path, imgBoss, nameText, nameParticleSystem, timeMoveCamera, timeHideBoss,
         timeDestroy, dictBossNameSprites, introAudio)
  METHODS(BossIntro, MoveCamera, HideImgBoss, DestroyIntro)

  std::vector<Ref<BaseMonster>> _bosses;
  Ref<Node> _mainCam;
  bool isShown = false;
};

}  // namespace Varnholt
