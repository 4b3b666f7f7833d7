/*
 * Builds one table of texts for the current language and answers look-ups from it. A rebuild
 * clears the table, reads the language's column of the CSV, lays the downloaded texts over it,
 * hands the letters in use to the font and then raises onLanguageChange. Waking, a change of
 * language and the arrival of a download all take this path.
 */
#include "game/core/texts/localization_manager.h"

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/net/web_request.h"
#include "engine/text/letters.h"
#include "game/core/files/kept_downloads.h"
#include "game/data/const_string.h"

namespace Varnholt {

void LocalizationManager::OnWake() {
  FastSingleton::OnWake();
  if (instance != this) return;
  node->KeepAcrossScenes();
  curLangID = Preferences::GetText(ConstString::PLAYERPREFS_LANGUAGE, defaultLanguage);
  GetDictionary();
}

std::string LocalizationManager::GetLocalizedValue(const std::string& key, std::initializer_list<FormatArgument> args) {
  const std::string* text = instance ? instance->localizedDict.Find(key) : nullptr;
  return text ? Format(*text, args) : key;
}

std::vector<std::string> LocalizationManager::GetLocalizedValuesStartWith(std::string_view key) const {
  std::vector<std::string> texts;
  for (const auto& [name, text] : localizedDict)
    if (name.starts_with(key)) texts.push_back(text);
  return texts;
}

void LocalizationManager::LoadDictionary(const std::string& langID) {
  curLangID = langID;
  Preferences::SetText(ConstString::PLAYERPREFS_LANGUAGE, langID);
  GetDictionary();
}

// The order matters: reading the table may change curLangID, which then selects the remote texts
// and the font. Listeners come last, when everything is in place.
void LocalizationManager::GetDictionary() {
  localizedDict.Clear();
  if (localizedTextData) ReadTexts(localizedTextData->text);
  ReadRemoteTexts();
  PrepareLetters();
  onLanguageChange();
}

/// So that no screen waits for them when it first shows.
void LocalizationManager::PrepareLetters() const {
  if (!GetFont()) return;
  Set<uint32_t> known;
  std::string letters;
  // Each distinct letter goes in once, so "Anna" adds only "Ana".
  for (const auto& [key, text] : localizedDict)
    for (size_t place = 0; place < text.size();)
      if (uint32_t letter = TakeLetter(text, place); known.Add(letter)) AddLetter(letters, letter);
  GetFont()->Prepare(letters);
}

/// That of the current language, or of the first one, which then is the current language.
size_t LocalizationManager::ChooseColumn(const CsvRow& header) {
  supportedList.clear();
  // Column 0 holds the keys, so 0 can stand for "no language found". With the header
  // "KEY,EN,Vietnamese" and "Russian" as the current language, chosen stays 0, curLangID becomes
  // "EN" and the result is 1. The preferences keep "Russian".
  size_t first = 0, chosen = 0;
  for (size_t i = 1; i < header.size(); ++i) {
    if (IsUnused(header[i])) continue;
    if (supportedList.empty()) first = i;
    supportedList.push_back(header[i]);
    if (header[i] == curLangID) chosen = i;
  }
  if (chosen > 0 || supportedList.empty()) return chosen;
  curLangID = supportedList.front();
  return first;
}

// Matches parts of names: the entry "Chinese" hides "ChineseSimplified" too, and an empty entry
// would hide every column.
bool LocalizationManager::IsUnused(const std::string& language) const {
  return std::any_of(unusedLanguages.begin(), unusedLanguages.end(),
                     [&](const std::string& unused) { return language.find(unused) != language.npos; });
}

// The first row is the header. Of rows with the same key the first wins, and a row too short for
// the column is left out, so its key is shown instead.
void LocalizationManager::ReadTexts(std::string_view table) {
  std::optional<size_t> column;
  ForEachCsvRow(table, [&](const CsvRow& row) {
    if (!column)
      column = ChooseColumn(row);
    else if (localizedDict.Contains(row[0]))
      Log("Already container " + row[0]);
    else if (*column > 0 && *column < row.size())
      localizedDict[row[0]] = row[*column];
  });
}

void LocalizationManager::ReadRemoteTexts() {
  const std::vector<std::string>* texts = remoteLocalizationText.langs.Find(curLangID);
  if (!texts) return;
  // Stops at the shorter list, should a language have fewer texts than there are keys. Keys that
  // the built-in table lacks are added.
  for (size_t i = 0; i < std::min(texts->size(), remoteLocalizationText.keys.size()); ++i)
    localizedDict[remoteLocalizationText.keys[i]] = (*texts)[i];
}

/// Throws when it is none.
static RemoteLocalizationText ParseRemoteTexts(const std::string& text) {
  auto texts = FromJson<RemoteLocalizationText>(text);
  // A version without keys passes: such a table is kept like others, but leaves the texts as they
  // are.
  if (texts.version.empty() && texts.keys.empty()) throw DataError("this is no table of texts");
  return texts;
}

// A damaged file counts as a missing one, so the caller fetches again and overwrites it.
static std::optional<RemoteLocalizationText> ReadKeptTexts(const std::string& file) {
  std::optional<std::string> text = file.empty() ? std::nullopt : Files::Read(file);
  if (!text) return std::nullopt;
  try {
    return ParseRemoteTexts(*text);
  } catch (const DataError& error) {
    LogError("texts are fetched again, " + file + " is damaged: " + error.what());
    return std::nullopt;
  }
}

// Takes its strings by value, since a coroutine may outlive the arguments of its caller.
static Task<std::optional<RemoteLocalizationText>> FetchTexts(std::string url, std::string file) {
  WebRequest request(url);
  co_await request.Send();
  if (request.Result() != WebResult::Success) {
    Log("no texts from " + url + ": " + request.Error());
    co_return std::nullopt;
  }
  try {
    // Parsed before it is written, so that an unreadable answer never replaces the kept file.
    RemoteLocalizationText texts = ParseRemoteTexts(request.Text());
    if (!file.empty()) Files::Write(file, request.Text());
    co_return texts;
  } catch (const DataError& error) {
    LogError("the texts from " + url + " can't be read: " + error.what());
    co_return std::nullopt;
  }
}

Task<> LocalizationManager::LoadRemoteLocalizationUrl(std::string url) {
  if (url.empty()) co_return;
  std::string file = KeptFileOf(url);
  std::optional<RemoteLocalizationText> texts = ReadKeptTexts(file);
  if (!texts) texts = co_await FetchTexts(url, file);
  // The manager may have been destroyed during the download, so this is checked before its fields
  // are touched.
  if (!IsAlive() || !texts || texts->keys.empty()) co_return;
  remoteLocalizationText = *texts;
  GetDictionary();
}

Font* LocalizationManager::ByLanguage(const Ref<Font>& normal, const Ref<Font>& vietnamese,
                                      const Ref<Font>& russian) const {
  if (curLangID.find("Vietnamese") != curLangID.npos) return vietnamese.Get();
  if (curLangID.find("Russian") != curLangID.npos) return russian.Get();
  return normal.Get();
}

std::string TextKey(std::string family, std::string_view name) {
  // Only the name is filtered, so an underscore in the family stays. The sign is unsigned because
  // std::isalnum is undefined for negative values.
  std::ranges::copy_if(name, std::back_inserter(family), [](unsigned char sign) { return std::isalnum(sign); });
  return family;
}

}  // namespace Varnholt
