#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

/// One configuration table.
struct GameVersionConfig : UpperCaseRecord {
  std::string name;
  std::string date;   // changes with the table
  std::string path;   // where it is downloaded from
  std::string value;  // or the table itself: gzip-compressed JSON in base64
  FIELDS(GameVersionConfig, name, date, path, value)
};
/// Which configuration tables there are, and how new they are.
struct GameVersionMetadata : UpperCaseRecord {
  std::string version;
  std::optional<int> dataVersion;  // 2: the tables may stand in `value`
  std::vector<GameVersionConfig> configs;
  FIELDS(GameVersionMetadata, version, dataVersion, configs)
};

}  // namespace Varnholt
