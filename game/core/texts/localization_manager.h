#pragma once
#include "engine/assets/text_asset.h"
#include "engine/data/csv.h"
#include "engine/events/event.h"
#include "engine/format/number.h"
#include "engine/text/font.h"
#include "game/core/singleton.h"
#include "game/core/texts/localization_data.h"

namespace Varnholt {

/// All texts that players read, by key, in their language. Survives scene switches.
class LocalizationManager : public FastSingleton<LocalizationManager> {
public:
  static constexpr const char* defaultLanguage = "EN";

  /// With its places {0}, {1} and so on filled in; the key itself when there is no such text.
  static std::string GetLocalizedValue(const std::string& key, std::initializer_list<FormatArgument> args = {});
  /// The texts of all keys that begin like this, in the order of the table.
  std::vector<std::string> GetLocalizedValuesStartWith(std::string_view key) const;

  /// Changes the language, for this run and all later ones.
  void LoadDictionary(const std::string& langID);
  void CheckVersions() { GetDictionary(); }
  /// Texts from there replace the built-in ones. They are fetched once and kept; a new table needs a new address.
  Task<> LoadRemoteLocalizationUrl(std::string url);

  const std::string& CurLangID() const { return curLangID; }
  const std::vector<std::string>& SupportedList() const { return supportedList; }
  Font* GetFont() const { return ByLanguage(normalFont, vietnameseFont, russianFont); }
  Font* GetRichFont() const { return ByLanguage(normalRichFont, vietnameseRichFont, russianRichFont); }

  Event<> onLanguageChange;  // or when other texts have come

  Ref<TextAsset> localizedTextData;          // a column for each language
  std::vector<std::string> unusedLanguages;  // columns that are not offered
  Ref<Font> normalFont, vietnameseFont, russianFont;
  Ref<Font> normalRichFont, vietnameseRichFont, russianRichFont;  // for texts with markup

  void OnWake() override;

private:
  void GetDictionary();
  size_t ChooseColumn(const CsvRow& header);
  bool IsUnused(const std::string& language) const;
  void ReadTexts(std::string_view table);
  void ReadRemoteTexts();
  void PrepareLetters() const;
  Font* ByLanguage(const Ref<Font>& normal, const Ref<Font>& vietnamese, const Ref<Font>& russian) const;

  FIELDS(LocalizationManager, localizedTextData, unusedLanguages, normalFont, vietnameseFont, russianFont,
         normalRichFont, vietnameseRichFont, russianRichFont)

  RemoteLocalizationText remoteLocalizationText;
  std::vector<std::string> supportedList;
  std::string curLangID;
  Map<std::string, std::string> localizedDict;
};

/// Whatever a player reads comes through here: `label->SetText(Localized("CHAPTER", {number}))`.
inline std::string Localized(const std::string& key, std::initializer_list<FormatArgument> args = {}) {
  return LocalizationManager::GetLocalizedValue(key, args);
}

/// The key of a text that belongs to a thing with an English name: "CHAPTER_CastleintheMist".
std::string TextKey(std::string family, std::string_view name);

}  // namespace Varnholt
