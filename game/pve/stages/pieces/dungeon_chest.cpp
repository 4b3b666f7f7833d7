/*
 * Keeps a chest sealed until EnableCollider is called, then lets one touch open it and tells the
 * dungeon above it. The collider's enabled state is the only lock, and CanBeOpened reads just
 * that.
 */
#include "game/pve/stages/pieces/dungeon_chest.h"

#include "engine/animation/clip_player.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/pve/stages/dungeon_game_state.h"

namespace Varnholt {

void DungeonChest::OnWake() {
  _col = Get<Collider>();
  _col->SetEnabled(false);
}

void DungeonChest::EnableCollider() {
  _col->SetEnabled(true);
  vfxClose->Play("Chest_Dungeon_Close");
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_SealBreaks.ogg");
}

bool DungeonChest::CanBeOpened() const { return _col->IsEnabled(); }

void DungeonChest::OnContactStay(Collider& other) {
  if (!CanBeOpened() || other.node->tag != "Player" || !BattleController::IsGamePlaying()) return;
  // Switched off first, so that further contacts fail CanBeOpened and the chest opens once.
  _col->SetEnabled(false);
  Get<ClipPlayer>()->Play("Chest_Dungeon_Open_new");
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_ChestOpens.ogg");
  if (auto* dungeon = node->GetInParents<DungeonGameState>()) dungeon->CallReturnWave();
}

}  // namespace Varnholt
