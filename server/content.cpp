/*
 * Reads the gear table and enters each gear under its id in a new Content.
 */
#include "server/content.h"

#include "engine/assets/text_asset.h"

namespace Server {

Content Content::Load() {
  Content content;
  for (const GearModel& gear : ReadTable<GearConfig>("gears").gears) content.gears.emplace(gear.id, gear);
  return content;
}

}  // namespace Server
