/*
 * Tells short made-up dialogues and the real ones of the game, and checks what is written, how
 * taps move on and that the listener hears of the end once. The fixture turns lines into JSON,
 * loads them into the manager and shows them, and its taps go through whatever lies in front of
 * the words. The last case shows nothing: it walks through the loaded dialogues in each supported
 * language.
 */
#include "game/home/story/dialog_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/text/letters.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/hits.h"
#include "engine/ui/label.h"
#include "game/home/story/chat_message_root.h"
#include "game/home/story/dialog_canvas.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

struct Telling : TestLoop {
  Ref<Node> dialogue = Copy(GetAsset<Node>("home/story/dialogue"));
  int ends = 0;
  Ref<Node> listener = NewNode("Listener");

  Telling() { Frame(); }
  DialogManager& Manager() { return *DialogManager::Instance(); }
  bool IsShowing() { return Find<DialogCanvas>()->IsShowing(); }
  /// The words in front.
  Label* Message() {
    for (const char* box : {"Speech", "Teller"})
      if (const Node* shown = FindNode(box); shown && shown->IsActive())
        return shown->FindChild("Message")->Get<Label>();
    return nullptr;
  }
  std::string Words() { return Message() ? Message()->Text() : ""; }
  /// On the words, as most people do.
  void Tap() {
    // Aims at the middle of the words and presses the button above whatever graphic is met there,
    // so anything that covers the words without leading to a button fails the test.
    const Graphic* met = FrontAt(Vec2(AreaOf(*Message()->node).WorldPoint(Vec2(0.5f))));
    REQUIRE(met);
    auto* pressed = met->node->GetInParents<Button>();
    REQUIRE(pressed);
    pressed->Click();
    Pass(0.1f);
  }
  void Tell(const std::string& lines) {
    Manager().LoadFromJson(TextAsset::From(R"([{"DialogueCode": "Cut_9", "Lines": [)" + lines + "]}]"));
    Manager().ShowDialog(0, "Cut_9", {listener.Get(), [this] { ++ends; }});
    Pass(0.1f);
  }
};

}  // namespace

TEST_CASE("a tap completes a line of the story, the next one goes on, and the last one ends it") {
  Telling story;
  story.Tell(R"({"Character": "", "Text": "Once."},
                {"Character": "Arthur_Calm", "Text": "And now?"}, {"Character": "", "Text": "Nobody says this."},
                {"Character": "Rattle", "Text": "SPEAKER_Rattle"})");
  // One letter is written so far. The rest is already in the text, in a colour whose alpha is 00.
  CHECK(story.Words() == "O<color=#ffffff00>nce.");
  story.Tap();
  CHECK(story.Words() == "Once.");
  story.Tap();
  story.Pass(1);  // it writes itself to the end
  CHECK(story.Words() == "And now?");
  // The first tap passes over the line without a speaker and starts the last one, and the second
  // tap completes it. Were that line shown, these two taps would end on it.
  story.Tap();
  story.Tap();
  CHECK(story.Words() == "SPEAKER_Rattle");
  CHECK(story.ends == 0);
  story.Tap();
  CHECK(!story.IsShowing());
  CHECK(story.ends == 1);
  // Closing what has already ended must not tell the listener again.
  story.Manager().CloseDialog();
  CHECK(story.ends == 1);
}

TEST_CASE("a part of the story without anything more to say ends") {
  Telling story;
  SUBCASE("that has no lines") { story.Tell(""); }
  SUBCASE("whose last lines have no speaker") {
    story.Tell(R"({"Character": "Rattle", "Text": "!"}, {"Character": " ", "Text": "?"}, {"Text": "?"})");
    while (story.IsShowing()) story.Tap();
  }
  SUBCASE("that nobody has written") {
    story.Manager().ShowDialog(1, "Cut_31", {story.listener.Get(), [&] { ++story.ends; }});
  }
  SUBCASE("that is skipped") {
    story.Tell(R"({"Character": "Rattle", "Text": "!"}, {"Character": "Rattle", "Text": "?"})");
    FindNode("SkipStory")->Get<Button>()->Click();
  }
  CHECK(!story.IsShowing());
  CHECK(story.ends == 1);
}

// TakeLetter moves place past one letter, however many bytes it has, so this counts letters where
// size() would count bytes.
static int CountLetters(const std::string& text) {
  int letters = 0;
  for (size_t place = 0; place < text.size(); ++letters) TakeLetter(text, place);
  return letters;
}

TEST_CASE("whoever speaks in the story has a portrait and a name, and a text that fits, in every language") {
  Telling story;
  UseTextTable();
  // Without this count the loops below would pass over an empty dictionary and prove nothing.
  CHECK(story.Manager().dialogDict.Size() == 6);
  for (const std::string& language : LocalizationManager::instance->SupportedList()) {
    LocalizationManager::instance->LoadDictionary(language);
    for (auto& [code, lines] : story.Manager().dialogDict)
      for (const DialogLine& line : lines) {
        const std::string text = Localized(line.text);
        INFO(language, ", ", code, ": ", line.text, " ", text);
        // A key that has no text comes back unchanged, so being equal to the key means that the
        // translation is missing.
        CHECK(text != line.text);
        CHECK(CountLetters(text) <= 145);
        if (line.character == "Story Teller") continue;
        CHECK(story.Manager().GetHeroAvatar(line.character));
        const std::string key = TextKey("SPEAKER_", ChatMessageRoot::GetHeroName(line.character));
        CHECK(Localized(key) != key);
      }
  }
}
