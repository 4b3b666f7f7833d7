/// Faces that figures describe themselves. A part only carries the number of its row: the shader reads the rest.
#pragma once
#include "engine/base/math.h"

namespace Engine {

/// All in parts of the head, as `local` in the shader. What is said of one side holds for the other.
struct FaceRow {
  Vec2 eyesAt, eyesHalf;
  float upperLid, lidSlope, eyesTilt, lowerLid;  // lids by their distance from the middle of the eye
  float pupil, squint, cheeks, browsArch;        // pupil: how much of the eye it fills
  Vec2 browsAt;
  float browsHalf, browsThick;  // below 0 there are none
  Vec3 browsColor;
  float browsTilt;
  float mouthAt, mouthHalf, smile, open;  // without a width there is none

  bool operator==(const FaceRow&) const = default;
};

namespace FaceTable {

constexpr int first = 16;  // of their numbers; below are the values of Face
constexpr int most = 64;   // as in face.glsl

/// Equal rows share a number. None when the table is full.
std::optional<uint8_t> Add(const FaceRow& row);
/// Of a number that Add gave.
const FaceRow& Row(int number);
/// For what is drawn next.
void Use();

}  // namespace FaceTable

}  // namespace Engine
