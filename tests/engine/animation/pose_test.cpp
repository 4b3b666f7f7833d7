/*
 * Checks the written form of a joint's pose and the table that turns timed poses into joint
 * offsets. Read parses one pose, and the table tests build their keys with it; Turn samples a
 * table at one time and picks out a single joint in degrees.
 */
#include "engine/animation/pose.h"

#include <doctest/doctest.h>

using namespace Engine;

static JointPose Read(std::string_view text) {
  JointPose pose;
  CHECK(TextForm<JointPose>::FromText(pose, text));
  return pose;
}

TEST_CASE("a pose is a few words") {
  CHECK(Read("20 0 -5") == JointPose{{20, 0, -5}});
  CHECK(Read("12") == JointPose{{12, 0, 0}});
  CHECK(Read("up 0.2 ahead -1") == JointPose{{}, {0, 0.2f, -1}});
  // What y loses the sides gain: 0.5 less in height gives 0.25 more in x and in z.
  CHECK(Read("0 90 0 squash 0.5").scale == Vec3(1.25f, 0.5f, 1.25f));
  JointPose pose;
  for (const char* wrong : {"", "1 2 3 4", "up", "high 3", "up much"}) {
    CAPTURE(wrong);
    CHECK_FALSE(TextForm<JointPose>::FromText(pose, wrong));
  }
  // ToText writes the three angles even when they are 0, so only texts in that form come back
  // unchanged.
  for (const char* text : {"20 0 -5 side 0.5 up 0.25", "0 0 0 squash 0.5", "0 0 0 scale 2"})
    CHECK(TextForm<JointPose>::ToText(Read(text)) == text);
}

// The buffer needs one place for each joint, in the order of Joints(). glm::angle has no sign, so
// that of x supplies it, which suits turns about x. An unknown joint gives NAN, which fails the
// comparisons below.
static float Turn(const PoseTable& table, const char* joint, float time) {
  std::vector<PoseTable::Offset> offsets(table.Joints().size());
  table.Sample(time, offsets.data());
  for (size_t i = 0; i < offsets.size(); ++i)
    if (table.Joints()[i] == joint) return glm::angle(offsets[i].turn) * toDegrees * (offsets[i].turn.x < 0 ? -1 : 1);
  return NAN;
}

TEST_CASE("joints rest at both ends of a clip and pass through its poses") {
  // The later pose is written first, so the table can't count on keys in order of time.
  PoseTable table({{0.5f, {{"arm", Read("40")}}}, {0.25f, {{"leg", Read("10")}}}}, 1, false, false);
  CHECK(Turn(table, "arm", 0) == doctest::Approx(0));
  CHECK(Turn(table, "arm", 0.5f) == doctest::Approx(40).epsilon(0.01));
  CHECK(Turn(table, "arm", 7) == doctest::Approx(0));  // stays at its end
  CHECK(Turn(table, "leg", 0.25f) == doctest::Approx(10).epsilon(0.01));
}

TEST_CASE("the second half of a step is the first one with the sides swapped") {
  PoseTable table({{0.0f, {{"legRight", Read("30")}, {"legLeft", Read("-30")}, {"body", Read("0 8 0")}}}}, 1, true,
                  true);
  CHECK(Turn(table, "legRight", 0) == doctest::Approx(30).epsilon(0.01));
  CHECK(Turn(table, "legRight", 0.5f) == doctest::Approx(-30).epsilon(0.01));
  CHECK(Turn(table, "legLeft", 0.5f) == doctest::Approx(30).epsilon(0.01));
  CHECK(Turn(table, "legLeft", 1) == doctest::Approx(-30).epsilon(0.01));  // and back where it began
  std::vector<PoseTable::Offset> offsets(table.Joints().size());
  table.Sample(0.5f, offsets.data());
  // A quaternion and its negative are the same turn; the product of y and w is the same for both,
  // so its sign shows the side. Taking back() relies on body being the last joint.
  CHECK(offsets.back().turn.y * offsets.back().turn.w < 0);  // the body leans to the other side
}
