/*
 * Swaps `$KEY` texts in labels for the text from the localization table and reports words that
 * have no key. The constructor loads the table and the numbers of the files under the game folder;
 * Localize then walks a node tree, children first, and changes it in place.
 */
#include "tools/content/text_keys.h"

#include "engine/data/csv.h"
#include "engine/files/files.h"

namespace Content {

TextKeys::TextKeys(Sources& sources, const std::string& gameFolder) {
  Source* table = sources.Find("texts/localization");
  // Without a table both members stay empty: bare words pass unreported, while a `$KEY` is
  // reported as unknown.
  if (!table) return;
  for (const Engine::CsvRow& row : Engine::ParseCsv(Engine::Files::Read(table->file).value_or("")))
    if (row.size() > 1) texts[row[0]] = row[1];
  for (const auto& source : sources.All())
    if (source->file.starts_with(gameFolder) && !source->path.starts_with("devtools/"))
      filesForPlayers.Add(source->number);
}

/// "$OPEN_CHEST" is one, "$4.99" is none.
static bool IsKey(const std::string& text) {
  return text.size() > 1 && text[0] == '$' && std::isalpha(uint8_t(text[1]));
}

/// Two letters in a row, outside of markup: "x3" and "<sprite=gem> 25" have none.
static bool HasWords(const std::string& text) {
  // A tag breaks a run of letters, so "a<b>c" has no words: the count goes 1, 0, 0, 0, 1.
  bool isMarkup = false;
  int letters = 0;
  for (char sign : text) {
    if (sign == '<' || sign == '>') isMarkup = sign == '<';
    letters = !isMarkup && std::isalpha(uint8_t(sign)) ? letters + 1 : 0;
    if (letters == 2) return true;
  }
  return false;
}

// A Label's text comes before a WorldText's. The pointer leads into the node's own settings, so it
// is good only until the components change.
static Setting* TextOf(DraftNode& node) {
  for (const char* label : {"Label", "WorldText"})
    if (DraftComponent* component = node.Find(label))
      for (Setting& setting : component->settings)
        if (setting.field->name == "text") return &setting;
  return nullptr;
}

void TextKeys::Localize(DraftNode& node) const {
  for (auto& child : node.children) Localize(*child);
  Setting* text = TextOf(node);
  if (!text) return;
  if (!IsKey(text->value.Text())) {
    if (HasWords(text->value.Text()) && filesForPlayers.Contains(FileOf(text->value)))
      Report(text->value, "players read \"" + text->value.Text() +
                              "\" in their language: put it into content/texts/localization.csv and write its $KEY");
    return;
  }

  std::string key = text->value.Text().substr(1);
  const std::string* first = texts.Find(key);
  if (!first) {
    std::vector<std::string> known;
    for (const auto& [one, translations] : texts) known.push_back(one);
    return Report(text->value, "content/texts/localization.csv has no text " + key + Suggest(key, known));
  }
  const Engine::Type& localized = *Engine::FindType("LocalizedText");
  text->value = *first;
  // Comes last, because adding a component may move the settings that `text` points to.
  node.components.push_back({&localized, true, {{localized.FindField("key"), key, text->writtenIn}}});
}

}  // namespace Content
