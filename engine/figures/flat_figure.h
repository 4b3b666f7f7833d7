/// A figure as a picture on a canvas: the same parts and clips, drawn flat like a sticker. Its height is that of its
/// rectangle, and it stands on the lower edge.
#pragma once
#include "engine/figures/stance.h"
#include "engine/ui/graphic.h"

namespace Engine {

class FlatFigure : public Graphic, ClipListener {
public:
  // Clips run on tracks; higher ones add to what lower ones do.
  /// Gives its length, and 0 when there is no such clip.
  float Play(int track, const std::string& clip, bool loop);
  /// Lets a track fade back to rest.
  void PlayNothing(int track, float fade = 0.2f);
  /// All tracks end; it stays as it stands, until something plays or it is put back.
  void Clear();
  /// Back to rest, except for what tracks still move.
  void PutBack();

  const FigureModel* Model() const { return model.Get(); }
  void SetModel(const Ref<FigureModel>& other);
  void SetSpeed(float factor);

  void Draw(DrawList& list) override;
  void OnEnable() override;
  void OnDisable() override;

private:
  Playback& Track(int number);
  void OnClipEvent(const std::string& operation) override;
  void OnClipMoved() override { Redraw(); }

  Ref<FigureModel> model;
  std::string clip = "Idle";  // on track 0, from the beginning
  float facing = 0;           // degrees to its right; 0 looks at the player
  float outline = 3;          // in units of the canvas
  bool inRealTime = true;
  FIELDS(FlatFigure, model, clip, facing, outline, inRealTime)
  METHODS(FlatFigure, Play, PlayNothing, Clear, PutBack, SetSpeed)

  std::vector<std::unique_ptr<Playback>> tracks;
  float speed = 1;
  bool isHeld = false;  // cleared, and not yet put back
};

}  // namespace Engine
