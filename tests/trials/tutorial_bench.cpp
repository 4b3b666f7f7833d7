#include "tests/trials/tutorial_bench.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/home/story/chapter_end_cinematic.h"
#include "game/home/story/dialog_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

void TutorialBench::Tell(const std::string& what) {
  story->SetText(story->Text().empty() ? what : story->Text() + ", " + what);
}

void TutorialBench::Hand() {
  TutorialCanvas::ShowHand(*target, {30, -34}, {this, [this] { Tell("guided"); }});
}

void TutorialBench::Feature() {
  TutorialCanvas::ShowNewFeature(std::string("crown"), 2, "Hero Management", *target,
                                 {this, [this] { Tell("landed"); }}, {this, [this] { Tell("popped"); }},
                                 {this, [this] { Tell("clicked"); }});
}

void TutorialBench::PlainFeature() {
  TutorialCanvas::ShowNewFeatureWithoutInteraction(std::string("gem_box"), 3, "Relic", *target,
                                                   {this, [this] { Tell("landed"); }});
}

void TutorialBench::Ultimate() {
  TutorialCanvas::ShowNewUltimate(std::string("art_justice_sword"), 2,
                                  "Each hero has a unique Ultimate Skill, activated when the cooldown ends.",
                                  target->node, {this, [this] { Tell("learnt"); }});
}

void TutorialBench::Panel() {
  TutorialCanvas::ShowNewUI(std::string("map"), 2, "New Map", "The sea behind the island", nullptr,
                            {this, [this] { Tell("seen"); }});
}

void TutorialBench::Notice() {
  TutorialCanvas::ShowNotice("The island remembers who helped it.", {this, [this] { Tell("read"); }});
}

void TutorialBench::Guide() {
  TutorialCanvas::ShowGif(0, {this, [this] { Tell("understood"), TutorialCanvas::HideGift(); }});
}

void TutorialBench::Advice() {
  TutorialCanvas::ShowNoti("Tap and Drag the joystick to move");
  TutorialCanvas::MoveUpNoti(1);
}

void TutorialBench::Story(int part) {
  DialogManager::Instance()->ShowDialog(0, "Cut_" + std::to_string(part), {this, [this] { Tell("told"); }});
}

void TutorialBench::Ending() { Find<ChapterEndCinematic>()->Play(nullptr); }

}  // namespace Varnholt
