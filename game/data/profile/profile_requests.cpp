/*
 * Writes two commands as text from their reflected fields, and fills a setup command when it is
 * made. The text serves the hash in the header as well as the log, so whatever changes its form
 * changes the hash too.
 */
#include "game/data/profile/profile_requests.h"

#include "engine/data/json.h"

namespace Varnholt {

template <class Record>
static std::string TextOf(const Record& record) {
  std::string text;
  const Value json = ToValue(TypeOf<Record>(), &record);
  for (const auto& [name, value] : json.Entries())
    text += (text.empty() ? "" : ", ") + name + " = " + (value.IsText() ? value.Text() : WriteJson(value));
  return TypeOf<Record>().name + " { " + text + " }";
}

SetupProfileCommand::SetupProfileCommand(std::string nickName, int mapType, std::vector<MapModuleViewModel> moduleDatas,
                                         std::vector<SerializedVector2> bridgePositions,
                                         std::vector<BuildingPlacementViewModel> buildings)
    : mapType(mapType),
      moduleDatas(std::move(moduleDatas)),
      bridgePositions(std::move(bridgePositions)),
      buildings(std::move(buildings)),
      etag(DateTime::UtcNow()) {
  // The parameter hides the field of the same name, so without `this->` the name would never reach
  // the command.
  if (!nickName.empty()) this->nickName = std::move(nickName);
}

std::string SetupProfileCommand::ToString() const { return TextOf(*this); }
std::string SaveMapBuildingsCommand::ToString() const { return TextOf(*this); }

}  // namespace Varnholt
