#pragma once
#include "game/map/themes/prop_config.h"

namespace Varnholt {

class BuildingDataManager;

struct BuildingSkinEntry {
  int id = 0;
  std::string name;
  Ref<Node> skin;
  FIELDS(BuildingSkinEntry, id, name, skin)
};

struct ThemeData {
  int id = 0;
  std::string name;  // a key of the text table
  AssetId<Sprite> icon;
  std::vector<BuildingSkinEntry> entries;
  Ref<PropConfig> propConfig;
  FIELDS(ThemeData, id, name, icon, entries, propConfig)

  /// One entry without a skin for each building of the catalogue.
  void InitData(const BuildingDataManager& dataManager);
};

/// The catalogue of the looks that an island can have: settings "themes".
class ThemeConfig : public Asset {
public:
  static constexpr int firstTheme = 1;

  /// None when there is none.
  const ThemeData* GetThemeByID(int id) const;
  /// For ids from outside: one that is unknown here is logged, and gives the first theme.
  const ThemeData& GetThemeOrFirst(int id) const;
  void InitData();

  std::vector<ThemeData> data;
  AssetId<BuildingDataManager> dataManager;
  FIELDS(ThemeConfig, data, dataManager)
};

}  // namespace Varnholt
