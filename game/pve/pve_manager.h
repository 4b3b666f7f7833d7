#pragma once
#include "engine/audio/clip.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/tables/level_configs.h"

namespace Varnholt {

class PVEBossFightManager;
class PVEGameState;
class PVEMapLoader;
class Ship;
struct DataRound;

struct AudioArray {
  std::vector<Ref<AudioClip>> clips;
  Ref<AudioClip> sfx;  // what is heard around
  FIELDS(AudioArray, clips, sfx)
};

/// Holds the map of the stage that a campaign battle is at, and chooses its music.
class PVEManager : public Singleton<PVEManager> {
public:
  Ref<PVEMapLoader> pveMapLoader;
  CampaignMapType currentMapType = CampaignMapType::Explorer;  // of the stage, whichever map serves it
  bool IsDoneInit = false;                                     // the map has loaded

  /// None between two stages.
  PVEGameState* CurState() const;
  PVEBossFightManager* BossFightManager() const;
  /// False outside the campaign.
  static bool IsMapType(CampaignMapType type) { return Exists() && Instance()->currentMapType == type; }

  /// Puts up the map of the current stage.
  Task<> ChangeState(CampaignMapType mapType);
  /// At its berth.
  Task<Ship*> SpawnShip(Vec3 position);
  void PlayMusic(const DataRound& round);

private:
  Map<CampaignMapType, AudioArray> dictMusics;
  std::vector<int> finalBossChapters;  // counted from 1
  Ref<AudioClip> finalBossAudioClip;
  AssetId<Node> shipRef;
  FIELDS(PVEManager, pveMapLoader, dictMusics, finalBossChapters, finalBossAudioClip, shipRef)

  Ref<PVEGameState> _curState;
};

}  // namespace Varnholt
