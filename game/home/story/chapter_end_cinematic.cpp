/*
 * Covers a picture with black over preFadeToBlack seconds, then hides its canvas, runs onFinished
 * and closes whatever dialogue is open.
 */
#include "game/home/story/chapter_end_cinematic.h"

#include "engine/base/log.h"
#include "engine/ui/image_view.h"
#include "game/home/story/dialog_manager.h"

namespace Varnholt {

void ChapterEndCinematic::Play(const Ref<Sprite>& art) {
  if (!artworkImage || !blackOverlay) return Log("Missing refs");
  if (art) artworkImage->SetSprite(art);
  canvas->SetActive(true);
  artworkImage->node->SetActive(true);
  artworkImage->SetColor({});
  blackOverlay->node->SetActive(true);
  blackOverlay->SetAlpha(0);
  // A second Play must end the fade that still runs, or both would drive the same overlay.
  seq.Stop();
  seq = Sequence(this);
  seq.Then(Tween::Fade(blackOverlay, 1, preFadeToBlack)).Call([this] { Finish(); });
}

void ChapterEndCinematic::Finish() {
  canvas->SetActive(false);
  onFinished();
  if (DialogManager::Exists()) DialogManager::Instance()->CloseDialog();
}

}  // namespace Varnholt
