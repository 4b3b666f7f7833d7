/*
 * Keeps a language id and a version in the global part of the saved data, and saves everything
 * after each change. It also chooses between a text file on the device and the text of an asset.
 */
#include "game/core/texts/localization_utils.h"

#include "engine/app/platform.h"
#include "game/core/files/path_helper.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

// The look-up is exact: "vi" gives "Vietnamese", but "vi-VN" would give "Unknown".
static std::string NameOfLanguage(const std::string& code) {
  static const Map<std::string, std::string> names{
      {"ar", "Arabic"},     {"cs", "Czech"},      {"da", "Danish"},
      {"de", "German"},     {"el", "Greek"},      {"en", "English"},
      {"es", "Spanish"},    {"fi", "Finnish"},    {"fr", "French"},
      {"he", "Hebrew"},     {"hu", "Hungarian"},  {"id", "Indonesian"},
      {"it", "Italian"},    {"ja", "Japanese"},   {"ko", "Korean"},
      {"nl", "Dutch"},      {"no", "Norwegian"},  {"pl", "Polish"},
      {"pt", "Portuguese"}, {"ro", "Romanian"},   {"ru", "Russian"},
      {"sv", "Swedish"},    {"th", "Thai"},       {"tr", "Turkish"},
      {"uk", "Ukrainian"},  {"vi", "Vietnamese"}, {"zh", "ChineseSimplified"}};
  return names.Get(code, "Unknown");
}

std::string LocalizationUtils::GetLanguageID() {
  const std::string& id = CoreData::Instance()->globalData.languageID;
  // The device's language is not stored here, so until an id is set the answer follows the device.
  return id.empty() ? NameOfLanguage(Device::Language()) : id;
}

void LocalizationUtils::SetLanguageID(const std::string& id) {
  CoreData::Instance()->globalData.languageID = id;
  CoreData::Instance()->SaveAllData();
}

std::string LocalizationUtils::GetLanguageVersion() { return CoreData::Instance()->globalData.languageVersion; }

void LocalizationUtils::SetLanguageVersion(const std::string& version) {
  CoreData::Instance()->globalData.languageVersion = version;
  CoreData::Instance()->SaveAllData();
}

std::string LocalizationUtils::LocalCSVText(const std::string& languageFileName, const TextAsset& textAsset) {
  std::string text = Files::Read(PathHelper::GetLocalPath(languageFileName)).value_or("");
  // A file that can't be read and an empty one count alike: both give way to the asset's text.
  return text.empty() ? textAsset.text : text;
}

}  // namespace Varnholt
