/*
 * Answers geometric questions about convex bodies, many of them through GapBetween, with the radii
 * taken into account afterwards. Raycast turns the ray into the body's own axes and picks a
 * routine by shape. Cast walks a body forward gap by gap. WayOut follows the gap's direction, but
 * goes by the faces of the other body when the cores overlap and the gap is 0.
 */
#include "engine/physics/body.h"

#include "engine/physics/gap.h"

namespace Engine {

namespace {

using Point = glm::dvec3;

Vec3 ToLocal(const Body& body, Vec3 point) { return glm::conjugate(body.turn) * (point - body.center); }

/// The nearest point of the core box.
Vec3 ClosestInCore(const Body& body, Vec3 point) {
  if (body.half == Vec3(0)) return body.center;
  return body.center + body.turn * glm::clamp(ToLocal(body, point), -body.half, body.half);
}

/// Narrows the part of a ray that is on the inner side of one plane after the other.
class Clip {
public:
  Clip(Point origin, Point direction) : origin(origin), direction(direction) {}

  void Plane(Point normal, double distance) {
    // A height above 0 is outside the plane. Where it falls along the ray, the ray enters; where
    // it rises, the ray leaves. The latest entrance and the earliest exit bound the part inside.
    // For a box of half size 1 and a ray from x = -3 towards +x, `enters` is 2 and `leaves` is 4.
    double height = glm::dot(normal, origin) - distance, slope = glm::dot(normal, direction);
    if (slope == 0) {
      if (height > 0) missed = true;
    } else if (slope < 0) {
      if (-height / slope > enters) enters = -height / slope, side = normal;
    } else {
      leaves = std::min(leaves, -height / slope);
    }
  }

  std::optional<SurfaceHit> Result(float most) const {
    // `enters` starts below 0 and stays there when the ray begins inside, so such a ray has no
    // hit.
    if (missed || enters < 0 || enters > leaves || enters > most) return {};
    return SurfaceHit{float(enters), {}, Vec3(side)};
  }

private:
  Point origin, direction, side{0};
  double enters = -1, leaves = std::numeric_limits<double>::infinity();
  bool missed = false;
};

std::optional<SurfaceHit> RaycastBox(const Body& box, Point origin, Point direction, float distance) {
  Clip clip(origin, direction);
  for (int axis = 0; axis < 3; ++axis)
    for (int sign : {-1, 1}) {
      Point normal(0);
      normal[axis] = sign;
      clip.Plane(normal, box.half[axis]);
    }
  return clip.Result(distance);
}

std::optional<SurfaceHit> RaycastHull(const Body& mesh, Point origin, Point direction, float distance) {
  Point scale(mesh.half);
  // The planes belong to the unscaled hull, so the ray is scaled back instead. Its direction isn't
  // brought to length 1 again, which keeps distances along it equal to those of the real ray. No
  // part of the scale may be 0.
  Clip clip(origin / scale, direction / scale);
  for (const Hull::Face& face : mesh.hull->Faces()) clip.Plane(face.normal, face.distance);
  auto hit = clip.Result(distance);
  if (hit) hit->normal = Normalized(hit->normal / mesh.half);
  return hit;
}

/// The smaller solution of a t^2 + 2 b t + c = 0, or minus infinity.
double FirstRoot(double a, double b, double c) {
  double inside = b * b - a * c;
  return inside < 0 || a == 0 ? -std::numeric_limits<double>::infinity() : (-b - std::sqrt(inside)) / a;
}

/// Also spheres: capsules without a middle part.
std::optional<SurfaceHit> RaycastCapsule(const Body& capsule, Point origin, Point direction, float distance) {
  double half = capsule.half.y, radius = capsule.radius, square = radius * radius;
  auto hitAt = [&](double t) -> std::optional<SurfaceHit> {
    if (t < 0 || t > distance) return {};
    Point place = origin + direction * t;
    place.y -= std::clamp(place.y, -half, half);
    return SurfaceHit{float(t), {}, Normalized(Vec3(place))};
  };
  Point nearest(0, std::clamp(origin.y, -half, half), 0);
  if (glm::dot(origin - nearest, origin - nearest) < square) return {};

  Point flatOrigin(origin.x, 0, origin.z), flatDirection(direction.x, 0, direction.z);
  double t = FirstRoot(glm::dot(flatDirection, flatDirection), glm::dot(flatOrigin, flatDirection),
                       glm::dot(flatOrigin, flatOrigin) - square);
  // The side counts only where the ray meets the endless cylinder within the middle part;
  // elsewhere the round ends decide. A ray along the axis has no root here and goes straight on to
  // them.
  if (half > 0 && t >= 0 && std::abs(origin.y + direction.y * t) <= half) return hitAt(t);

  double first = std::numeric_limits<double>::infinity();
  for (double end : {-half, half}) {
    Point from = origin - Point(0, end, 0);
    double root = FirstRoot(glm::dot(direction, direction), glm::dot(from, direction), glm::dot(from, from) - square);
    if (root >= 0) first = std::min(first, root);
  }
  return hitAt(first);
}

}  // namespace

Bounds BoundsOf(const Body& body) {
  glm::mat3 axes = glm::mat3_cast(body.turn);
  if (!body.hull) {
    // Each turned axis reaches along the world axes by its absolute parts: half sizes of 1 turned
    // by 45 degrees about y reach 1.41 along x.
    Vec3 reach = glm::abs(axes[0]) * body.half.x + glm::abs(axes[1]) * body.half.y + glm::abs(axes[2]) * body.half.z +
                 body.radius;
    return {body.center - reach, body.center + reach};
  }
  Bounds bounds{body.center, body.center};
  for (size_t i = 0; i < body.hull->Points().size(); ++i) {
    Vec3 point = body.center + axes * (body.hull->Points()[i] * body.half);
    if (i == 0) bounds = {point, point};
    bounds.Include({point, point});
  }
  return bounds;
}

bool OverlapAny(const Body& a, const Body& b) {
  constexpr double touching = 1e-6;
  double reach = double(a.radius) + b.radius + touching;
  return GapBetween(a, b, reach).distance <= reach;
}

Vec3 ClosestPoint(const Body& body, Vec3 point) {
  Vec3 core;
  if (body.hull) {
    Gap gap = GapBetween(Body::Sphere(point, 0), body);
    core = gap.distance > 0 ? Vec3(gap.onB) : point;
  } else {
    core = ClosestInCore(body, point);
  }
  Vec3 way = point - core;
  float distance = glm::length(way);
  return distance <= body.radius || distance == 0 ? point : core + way * (body.radius / distance);
}

std::optional<SurfaceHit> Raycast(const Body& body, const Ray& ray, float distance) {
  glm::dquat back = glm::conjugate(glm::dquat(body.turn));
  // Subtracting the center in doubles, before anything else, keeps small distances precise far
  // from the world's origin.
  Point origin = back * (Point(ray.origin) - Point(body.center)), direction = back * Point(ray.direction);
  auto hit = body.hull         ? RaycastHull(body, origin, direction, distance)
             : body.radius > 0 ? RaycastCapsule(body, origin, direction, distance)
                               : RaycastBox(body, origin, direction, distance);
  if (hit) hit->normal = body.turn * hit->normal, hit->point = ray.At(hit->distance);
  return hit;
}

std::optional<SurfaceHit> Cast(const Body& moving, Vec3 direction, float distance, const Body& other) {
  constexpr int mostRounds = 32;
  constexpr double touching = 1e-4;
  double reach = double(moving.radius) + other.radius, gone = 0;
  Body body = moving;
  for (int round = 0; round < mostRounds; ++round) {
    Gap gap = GapBetween(body, other);
    double left = gap.distance - reach;
    // Later rounds only creep up to the surface, so they accept a small rest. The first demands
    // real contact, so that a body almost touching can still move away.
    if (left <= (round == 0 ? 0 : touching)) {
      if (gap.distance == 0) return SurfaceHit{float(gone), ClosestPoint(other, body.center), -direction};
      return SurfaceHit{float(gone), gap.onB + gap.Direction() * double(other.radius), gap.Direction()};
    }
    double approach = -glm::dot(gap.Direction(), Point(direction));
    // Convex bodies that don't come closer along the gap will not meet further on either.
    if (approach <= 1e-9) return {};
    // This can't overshoot, since the plane across the gap has to be reached first. With 2 left
    // and half of the motion going towards it, the body moves 4.
    gone += left / approach;
    if (gone > distance) return {};
    // Counted from the start each time, so that rounding doesn't add up over the rounds.
    body.center = moving.center + direction * float(gone);
  }
  return {};
}

/// Out through that face of `other` which is nearest.
static Vec3 WayOutOfCore(const Body& body, const Body& other) {
  float least = std::numeric_limits<float>::infinity();
  Vec3 way = up * (body.radius + other.radius);
  ForEachFace(other, [&](Vec3 normal, float height) {
    Body local = body;
    local.center = ToLocal(other, body.center);
    local.turn = glm::conjugate(other.turn) * body.turn;
    Vec3 reach = glm::abs(glm::conjugate(local.turn) * normal) * local.half;
    // How far to go along this normal until the body is clear of the face. A sphere of radius 0.5
    // centred at x = 0.8 in a box of half size 1 needs 1 - 0.8 + 0.5 = 0.7.
    float deep = height - glm::dot(normal, local.center) + reach.x + reach.y + reach.z + body.radius + other.radius;
    if (deep < least) least = deep, way = other.turn * normal * deep;
  });
  return way;
}

Vec3 WayOut(const Body& body, const Body& other) {
  Gap gap = GapBetween(body, other);
  if (gap.distance == 0) return WayOutOfCore(body, other);
  double deep = double(body.radius) + other.radius - gap.distance;
  return Vec3(gap.Direction() * std::max(deep, 0.0));
}

}  // namespace Engine
