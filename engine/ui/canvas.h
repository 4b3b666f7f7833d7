/// The surfaces on which elements show. On those that lie over the screen one unit of the world is a pixel: the
/// position of an element is where it is seen, from the bottom left.
#pragma once
#include "engine/graphics/camera.h"
#include "engine/ui/graphic.h"

namespace Engine {

ENUM(Surface,
     Screen,  // over everything else
     Camera,  // fills what a camera shows: over its own things, and below those of cameras that draw later
     World)   // stands in the scene like any object

/// What is inside is drawn in the order of the tree, later ones on top. Switched off it shows nothing, while its
/// objects stay active. A canvas inside another one keeps its place there, unless it has an order of its own.
class Canvas : public Component {
public:
  /// Larger ones lie in front of smaller ones, whatever the tree says.
  std::optional<int> Order() const { return order; }
  void SetOrder(std::optional<int> order);
  void SetSurface(Surface surface);
  /// Units that always fit on the screen.
  void SetReference(Vec2 units);
  /// 0: the width of those always fits, 1: the height; between them a bit of both. None: whichever is needed.
  void SetMatch(std::optional<float> part);
  /// Pixels to a unit of its elements.
  float PixelsPerUnit() const { return Root().pixelsPerUnit; }

  /// The camera that shows it; none for those that lie over everything, or while it is off.
  const Camera* SeenBy() const;

  /// The one that draws an object; none outside of all.
  static Canvas* Of(const Node& node);
  /// Something that this object shows has changed.
  static void Redraw(const Node& node);
  /// From now on this object is drawn anew whenever it moves, with whatever moves it.
  static void Follow(Node& node);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  friend class Canvases;
  bool IsInside() const;  // another one
  bool HidesAllBehind() const;
  const Canvas& Root() const;
  void FitScreen();
  void FollowCamera();
  void Fill();
  void Show(Node& shownNode, float alpha);

  Surface surface = Surface::Screen;
  Vec2 reference{1080, 1920};
  std::optional<float> match;
  std::optional<int> order;
  Ref<Camera> camera;      // none: the main one
  float distance = 10;     // in front of that camera
  bool coversAll = false;  // once it is no more transparent, nothing behind it is drawn

  float pixelsPerUnit = 1;
  DrawList list;
  std::vector<Graphic*> shown;  // from back to front
  bool isOld = true;
  FIELDS(Canvas, surface, reference, match, order, camera, distance, coversAll)
};

/// All canvases that draw for themselves.
class Canvases {
public:
  /// From back to front, and filled with what they show now.
  static const std::vector<Canvas*>& All();
  /// Another one in front of it covers all.
  static bool IsCovered(const Canvas& canvas);
  /// What lies on it, from back to front.
  static const std::vector<Graphic*>& ShownOn(const Canvas& canvas) { return canvas.shown; }
  /// The line of sight through a pixel. None when the canvas can't be seen.
  static std::optional<Ray> RayThrough(const Canvas& canvas, Vec2 pixel);
  /// Where a point of the world shows on it. None behind the camera.
  static std::optional<Vec2> ToPixel(const Canvas& canvas, Vec3 point);

  // At their time in the frame.
  static void FitScreens();
  static void FollowCameras();
  static void CoverCameras();
  static void Draw(const View* view);

private:
  friend class Canvas;
  static void Sort();
  static std::vector<Canvas*>::iterator Uncovered();

  static inline std::vector<Canvas*> all;
  static inline bool isSorted = true;
};

/// Keeps its rectangle clear of notches and rounded corners of the screen; put it right below a canvas.
class SafeArea : public Component {
public:
  void OnEnable() override { Fit(); }
  void Fit();
  FIELDS(SafeArea)
};

}  // namespace Engine
