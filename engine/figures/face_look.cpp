/*
 * Turns a face described in content into a row of the face table and gives back the number it has
 * there, which parts carry in place of the description.
 */
#include "engine/figures/face_look.h"

#include "engine/data/json.h"
#include "engine/figures/palette.h"
#include "engine/graphics/painters/face_table.h"

namespace Engine {

constexpr float wideOpen = 9;  // a lid that far away touches nothing

uint8_t FaceLook::Number(const Map<std::string, std::string>& colors) const {
  // The distance from the eye's middle to the lid: for an eye 0.2 high, 0.25 closed gives 0.05,
  // half gives 0 and 1 gives -0.1.
  auto lid = [this](float closed) { return closed > 0 ? eyes.size.y * (0.5f - closed) : wideOpen; };
  const Color hair = Palette::Get().Find(brows.color, &colors);
  FaceRow row;
  row.eyesAt = eyes.at, row.eyesHalf = eyes.size / 2.0f;
  // A squint needs an upper lid at the eye, not at `wideOpen`, to close it further.
  row.upperLid = lid(std::max(eyes.upperLid, eyes.squint > 0 ? 0.01f : 0));
  row.lidSlope = eyes.slope, row.eyesTilt = eyes.tilt, row.lowerLid = lid(eyes.lowerLid);
  row.pupil = eyes.pupil, row.squint = eyes.squint * eyes.size.y, row.cheeks = cheeks, row.browsArch = brows.arch;
  row.browsAt = brows.at, row.browsThick = brows.size.y > 0 ? brows.size.y / 2 : -1;
  // The thickness comes off the half length: brows of 0.2 by 0.05 get 0.1 - 0.025 = 0.075.
  row.browsHalf = std::max(brows.size.x / 2 - row.browsThick, 0.0f);
  row.browsColor = {hair.r, hair.g, hair.b}, row.browsTilt = brows.tilt;
  row.mouthAt = mouth.at, row.mouthHalf = mouth.size.x / 2, row.smile = mouth.smile, row.open = mouth.size.y;
  if (std::optional<uint8_t> number = FaceTable::Add(row)) return *number;
  throw DataError("there are more than " + std::to_string(FaceTable::most) + " different faces");
}

}  // namespace Engine
