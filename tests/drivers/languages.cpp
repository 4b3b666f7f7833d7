/// Languages of the game, and whoever reads all that a player sees in one of them.
#include <set>

#include "engine/assets/text_asset.h"
#include "engine/data/csv.h"
#include "engine/input/sight.h"
#include "engine/text/letters.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "tests/drivers/counting.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

constexpr int framesBetweenLooks = 15;
constexpr size_t shortestWord = 4;  // letters; shorter ones belong to many languages

// ASCII letters are lowered, those above 0xbf keep their bytes, and anything else ends the word.
// `Level up: 3 Heroes` gives `level` and `heroes`: `up` is too short, and an empty word left at
// the end is dropped with it.
std::vector<std::string> WordsIn(const std::string& text) {
  std::vector<std::string> words(1);
  for (size_t place = 0; place < text.size();) {
    const size_t start = place;
    const uint32_t letter = TakeLetter(text, place);
    if (letter < 128 ? std::isalpha(int(letter)) != 0 : letter > 0xbf)
      words.back() +=
          letter < 128 ? std::string(1, char(std::tolower(int(letter)))) : text.substr(start, place - start);
    else if (!words.back().empty())
      words.emplace_back();
  }
  std::erase_if(words, [](const std::string& word) { return word.size() < shortestWord; });
  return words;
}

/// Words that stand only in the English column.
std::set<std::string> EnglishWordsIn(const std::string& language) {
  std::set<std::string> english, own;
  size_t column = 0;
  for (const CsvRow& row : ParseCsv(GetAsset<TextAsset>("localization").text)) {
    // Found once, in the first row, which names the languages. The language has to stand there,
    // since a missing name would give a column past the row's end.
    if (!column) column = size_t(std::ranges::find(row, language) - row.begin());
    for (const std::string& word : WordsIn(row[1])) english.insert(word);
    for (const std::string& word : WordsIn(row[column])) own.insert(word);
  }
  // A word that both languages share proves nothing, so it is taken out. For English itself both
  // sets are the same and nothing remains, which leaves only the numbers to check.
  for (const std::string& word : own) english.erase(word);
  return english;
}

/// Of other players, of those whose work the game is built on, and of things in the world, which say it to sessions
/// only.
bool IsAName(const Node* node) {
  if (!node || !Canvas::Of(*node)) return true;
  for (; node; node = node->Parent())
    if (node->name == "PlayerName" || node->name == "CreditPopup") return true;
  return false;
}

// Each parent is put in front, so the path reads from the root down, as in `
// (/Canvas/Popup/Title)`.
std::string Way(const Node* node) {
  std::string way;
  for (; node; node = node->Parent()) way = "/" + node->name + way;
  return " (" + way + ")";
}

void Speak(const std::string& language) {
  LocalizationManager& texts = *LocalizationManager::instance;
  texts.LoadDictionary(language);
  // Whether the name was known shows only afterwards, by which language is in force.
  if (texts.CurLangID() != language) throw Problem("there is no such language");
}

const StepForm languageStep("language NAME", "a column of the text table: EN, German, Russian",
                            [](Testbed&, const Step& step) { Speak(step.texts[0]); });

/// Whatever is wrong with a text for somebody who reads that language.
void Read(const Sight& sight, const std::string& language, const std::set<std::string>& english) {
  // Throws, so the first wrong text on the screen ends the look.
  const auto complain = [&] { throw Problem("in " + language + " it reads: " + sight.text + Way(sight.node)); };
  for (const std::string& word : WordsIn(sight.text))
    if (english.contains(word)) complain();
  if (!UnfittingNumber(sight.text, language).empty()) complain();
}

void ReadAll(Testbed& game, const Step& step) {
  const std::vector<std::string>& all = LocalizationManager::instance->SupportedList();
  const std::vector<std::string> chosen = step.texts[0] == "all" ? all : WordsOf(step.texts[0]);
  // With three languages, seed 7 takes index 1 and seed 8 index 2. Without a seed it counts as 1,
  // which is the second language, or the only one.
  std::string language = chosen[size_t(game.options.seed.value_or(1)) % chosen.size()];
  Speak(language);
  // The hook outlives this function, so it owns its word list, language and count of frames. It
  // takes the place of whatever hook was set before.
  game.afterFrame = [english = EnglishWordsIn(language), language, frames = 0]() mutable {
    // Counts first, so the looks come at frames 15, 30 and so on, and the first screen has some
    // time to settle.
    if (++frames % framesBetweenLooks) return;
    // There may be no manager at the moment, and then the old language stays. Otherwise `language`
    // is assigned inside the call, so the word list is already made for the new one.
    if (const auto& texts = LocalizationManager::instance; texts && texts->CurLangID() != language)
      english = EnglishWordsIn(language = texts->CurLangID());  // chosen in the settings
    for (const Sight& sight : LookAtScreen())
      if (!IsAName(sight.node)) Read(sight, language, english);
  };
}
const StepForm speakStep(
    "speak NAMES",
    "each seed speaks the next of these languages, or of `all`; from now on no text is in English, "
    "and numbers fit their words",
    ReadAll);

/// Letters that shrank to fit, and those that stand out all the same.
void MeasureLetters(Testbed&, const Step& step) {
  // Gathers all findings instead of stopping at the first, so that one run lists every text to be
  // mended.
  std::string wrong;
  for (const Sight& sight : LookAtScreen()) {
    const Canvas* canvas = sight.node ? Canvas::Of(*sight.node) : nullptr;
    Label* label = canvas && !canvas->SeenBy() ? sight.node->Get<Label>() : nullptr;
    // Only labels that have a smallest size set are measured.
    if (!label || label->Style().smallest == 0) continue;
    const TextLayout& letters = label->Letters();
    // Above zero where the laid-out letters are larger than their label. Up to 1 is let pass in
    // either direction: 0.8 too wide is fine, 1.5 is not.
    const Vec2 excess = letters.Box().size - label->Box().size;
    if (letters.Size() < float(step.numbers[0]) || std::max(excess.x, excess.y) > 1)
      wrong += Format("\n  {0} at {1}{2}", {sight.text, int(letters.Size()), Way(sight.node)});
  }
  if (!wrong.empty())
    throw Problem("in " + LocalizationManager::instance->CurLangID() + " these are hard to read:" + wrong);
}
const StepForm lettersStep("letters from N",
                           "no text of the interface had to shrink below that, or stands out of its place",
                           MeasureLetters);

}  // namespace
