/*
 * Turns the stored chapter and stage, counted from 1, into JumpToStage's count from 0.
 */
#include "game/devtools/chapters/complete_chapter_shortcut.h"

#include "game/devtools/chapters/jump_to_stage.h"

namespace Varnholt {

void CompleteChapterShortcutData::Execute() const { JumpToStage(rpgLevel - 1, rpgRound - 1); }

}  // namespace Varnholt
