/*
 * Reads and writes joint poses as text, and turns the few poses of a clip into a table of evenly
 * spaced frames. The poses are first sorted into keys for each joint, then a mirrored half or
 * rests at the ends are added. A smooth line through each number of a joint gives its frames, and
 * `Sample` only mixes two neighbouring ones.
 */
#include "engine/animation/pose.h"

#include "engine/animation/smooth_line.h"
#include "engine/base/strings.h"
#include "engine/data/numbers.h"

namespace Engine {

constexpr float frameRate = 40;

// ---- written as text

static bool ReadNumber(std::string_view word, float& number) {
  const std::optional<float> read = TextToNumber<float>(word);
  if (read) number = *read;
  return read.has_value();
}

// Moves replace what was there, while `squash` and `scale` multiply and so combine. A squash of
// 0.2 gives a scale of 1.1, 0.8, 1.1.
static bool Change(JointPose& pose, std::string_view what, float amount) {
  if (what == "up")
    pose.move.y = amount;
  else if (what == "side")
    pose.move.x = amount;
  else if (what == "ahead")
    pose.move.z = amount;
  else if (what == "squash")
    pose.scale *= Vec3(1 + amount / 2, 1 - amount, 1 + amount / 2);
  else if (what == "scale")
    pose.scale *= amount;
  else
    return false;
  return true;
}

bool TextForm<JointPose>::FromText(JointPose& pose, std::string_view text) {
  pose = JointPose();
  std::vector<std::string> words = Words(text);
  // Up to three leading numbers fill the turn from x on, and missing ones stay 0: "20 up 0.1"
  // turns about x alone.
  size_t next = 0;
  while (next < words.size() && next < 3 && ReadNumber(words[next], pose.turn[int(next)])) ++next;
  // The rest must be pairs of word and number. On failure the pose keeps what was read so far.
  for (float amount; next < words.size(); next += 2)
    if (next + 1 >= words.size() || !ReadNumber(words[next + 1], amount) || !Change(pose, words[next], amount))
      return false;
  return !words.empty();
}

std::string TextForm<JointPose>::ToText(const JointPose& pose) {
  std::string text = NumberToText(pose.turn.x) + " " + NumberToText(pose.turn.y) + " " + NumberToText(pose.turn.z);
  for (auto [word, amount] : {std::pair{" side ", pose.move.x}, {" up ", pose.move.y}, {" ahead ", pose.move.z}})
    if (amount != 0) text += word + NumberToText(amount);
  // Undoes `Change`, in which the parts of a squash cancel out in this sum. Scale 2 with squash
  // 0.2 is stored as 2.2, 1.6, 2.2: (4.4 + 1.6) / 3 gives 2 again, and 1 - 1.6 / 2 gives 0.2.
  float size = pose.scale.y > 0 ? (2 * pose.scale.x + pose.scale.y) / 3 : 1;
  if (float squash = 1 - pose.scale.y / size; std::abs(squash) > 1e-4f) text += " squash " + NumberToText(squash);
  if (std::abs(size - 1) > 1e-4f) text += " scale " + NumberToText(size);
  return text;
}

// ---- from poses to frames

namespace {

struct Key {
  float time;
  JointPose pose;
};
using Keys = Map<std::string, std::vector<Key>>;

constexpr std::string_view sides[] = {"Right", "Left"};

std::string OtherSide(const std::string& joint) {
  for (int i = 0; i < 2; ++i)
    if (joint.ends_with(sides[i])) return joint.substr(0, joint.size() - sides[i].size()) + std::string(sides[1 - i]);
  return joint;
}

// Keeps the keys in order of time, as `SmoothLine` needs them. A second key at the same time
// replaces the first.
void Put(std::vector<Key>& keys, const Key& key) {
  auto place = std::find_if(keys.begin(), keys.end(), [&](const Key& other) { return other.time >= key.time; });
  if (place != keys.end() && place->time == key.time)
    place->pose = key.pose;
  else
    keys.insert(place, key);
}

/// A joint that moves on one side alone anywhere in the clip is kept apart for both.
Keys SortByJoint(const Poses& poses, bool mirrored) {
  // Holds names without their side: one "armRight" anywhere makes each "arm" count for both
  // "armRight" and "armLeft".
  Set<std::string> split;
  for (auto& [time, joints] : poses)
    for (auto& [joint, pose] : joints)
      for (std::string_view side : sides)
        if (joint.ends_with(side)) split.Add(joint.substr(0, joint.size() - side.size()));
  Keys keys;
  for (auto& [time, joints] : poses) {
    for (auto& [joint, pose] : joints) {
      if (!split.Contains(joint))
        Put(keys[joint], {time, pose});
      else
        for (std::string_view side : sides) Put(keys[joint + std::string(side)], {time, pose});
    }
  }
  // The empty lists made here matter, because `AddMirroredHalf` fills only joints that already
  // have an entry.
  if (mirrored)  // a pose of one side alone belongs to the other one in the second half
    for (const std::string& joint : split)
      for (std::string_view side : sides) keys[joint + std::string(side)];
  return keys;
}

// Each joint gets the keys of its other side, half a clip later: in a clip of 1 s, "armLeft" at
// 0.1 also becomes "armRight" at 0.6. Sided poses are copied as they are, since both sides are
// written alike; a joint without a side gets its own pose mirrored. The copy in `first` keeps
// added keys from being repeated again.
void AddMirroredHalf(Keys& keys, float half) {
  const Keys first = keys;
  for (auto& [joint, own] : keys) {
    std::string other = OtherSide(joint);
    const std::vector<Key>* source = first.Find(other);
    if (!source) continue;
    for (const Key& key : *source) Put(own, {key.time + half, other == joint ? key.pose.Mirrored() : key.pose});
  }
}

// The first line also fills an empty list, so `back` has something to look at.
void RestAtEnds(std::vector<Key>& keys, float length) {
  if (keys.empty() || keys.front().time > 0) keys.insert(keys.begin(), Key{0, {}});
  if (keys.back().time < length) keys.push_back({length, {}});
}

constexpr int channels = 9;
// Numbers 0 to 2 are the turn, 3 to 5 the move, 6 to 8 the scale. The reference serves for reading
// keys and for writing results.
float& Channel(JointPose& pose, int channel) {
  return channel < 3 ? pose.turn[channel] : channel < 6 ? pose.move[channel - 3] : pose.scale[channel - 6];
}

/// The whole way of one joint.
class JointPath {
public:
  JointPath(std::vector<Key>& keys, float length, bool loop) {
    for (int channel = 0; channel < channels; ++channel) {
      for (Key& key : keys) lines[channel].Add(key.time, Channel(key.pose, channel));
      lines[channel].Settle(loop ? length : 0);
    }
  }
  // The turn is smoothed in degrees, axis by axis, and only then becomes a quaternion.
  PoseTable::Offset At(float time) const {
    JointPose pose;
    for (int channel = 0; channel < channels; ++channel) Channel(pose, channel) = lines[channel].At(time);
    return {FromDegrees(pose.turn), pose.move, pose.scale};
  }

private:
  SmoothLine lines[channels];
};

}  // namespace

PoseTable::PoseTable(const Poses& poses, float length, bool loop, bool mirrored) {
  Keys keys = SortByJoint(poses, mirrored);
  if (mirrored) AddMirroredHalf(keys, length / 2);
  if (keys.IsEmpty() || length <= 0) return;

  // Rounded up, so that the last frame falls on the end of the clip: 0.26 s needs 10.4, takes 11,
  // and runs at about 42.3 a second. At least 1, because `Sample` needs two frames to mix.
  lastFrame = std::max(1, int(std::ceil(length * frameRate)));
  framesPerSecond = float(lastFrame) / length;
  frames.resize(keys.Size() * (lastFrame + 1));
  for (size_t joint = 0; joint < keys.Size(); ++joint) {
    joints.push_back(keys.At(joint).first);
    if (!loop) RestAtEnds(keys.At(joint).second, length);
    JointPath path(keys.At(joint).second, length, loop);
    for (int frame = 0; frame <= lastFrame; ++frame)
      frames[frame * keys.Size() + joint] = path.At(float(frame) / framesPerSecond);
  }
}

// A quaternion and its negative are the same rotation, so the sign is flipped where needed to turn
// the shorter way.
static Quat Mix(Quat a, const Quat& b, float t) {
  float near = 1 - t, far = glm::dot(a, b) < 0 ? -t : t;
  return glm::normalize(
      Quat(a.w * near + b.w * far, a.x * near + b.x * far, a.y * near + b.y * far, a.z * near + b.z * far));
}

void PoseTable::Sample(float time, Offset* offsets) const {
  float place = std::clamp(time * framesPerSecond, 0.0f, float(lastFrame));
  // One before the last at most, so that `b` exists. With 40 frames a second, 0.26 s is place
  // 10.4: frame 10 and `t` 0.4. The very end is the last but one with `t` 1.
  int frame = std::min(int(place), lastFrame - 1);
  float t = place - float(frame);
  const Offset* a = &frames[frame * joints.size()];
  const Offset* b = a + joints.size();
  for (size_t i = 0; i < joints.size(); ++i)
    offsets[i] = {Mix(a[i].turn, b[i].turn, t), a[i].move + (b[i].move - a[i].move) * t,
                  a[i].scale + (b[i].scale - a[i].scale) * t};
}

}  // namespace Engine
