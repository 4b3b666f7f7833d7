#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The keys of their templates; `campaigns` is the text of that table.
std::vector<std::string> MapsOfCampaign(std::string_view campaigns);

/// What level designers would export of these maps, as the document that the backend serves. The game's
/// pack has their templates.
std::string BattleDesignOf(const std::vector<std::string>& maps);

}  // namespace Varnholt
