/// A picture on the graphics processor. Its pixels come from a PNG or JPEG that lies with the content, or from code.
#pragma once
#include "engine/assets/asset.h"
#include "engine/assets/files.h"
#include "engine/graphics/textures/ready_picture.h"

namespace Engine {

class Texture : public Asset {
public:
  std::string file;      // "pictures/cloud.png"
  bool smooth = true;    // between pixels
  bool repeats = false;  // beyond its edges
  bool shrinks = false;  // looks calm when it is drawn much smaller than it is
  FIELDS(Texture, file, smooth, repeats, shrinks)

  ~Texture() override;
  void OnLoaded() override;
  void Set(Image image);
  /// Changes a part of it, in pixels from the top left.
  void SetPart(Int2 from, Image part);
  Int2 Size() const { return size; }

  /// Gets its pixels now rather than when it is first drawn.
  void Prepare() const;
  /// For the .cpp files that draw.
  virtual unsigned Number() const;

protected:
  Int2 size{0};

private:
  int CopiesToSkip() const;
  void Upload() const;
  void UploadImage() const;
  void UploadCopies() const;
  void UploadPhoto() const;

  ReadyPicture ready;   // as it lies in the game's files
  Bytes photo;          // or a JPEG there
  mutable Image image;  // or as it was set
  mutable unsigned number = 0;
  mutable int context = 0;
  mutable bool isShown = false;  // what the graphics processor has is what we have
  mutable int skipped = 0;       // of the copies of `ready`, the largest first
};

ASSET_FOLDER(textures, Texture)

/// A part of a texture; the icons of content/icons.yaml are sprites too. Without a size of its own it measures 100 of
/// its pixels to one unit.
class Sprite : public Asset {
public:
  Ref<Texture> texture;
  Rect region;       // in pixels from the top left; an empty one is the whole texture
  Vec2 pivot{0.5f};  // in parts of its size, from the bottom left
  Vec4 edges{0};     // left, bottom, right, top: in pixels, they keep their size when it is stretched
  float pixelsPerUnit = 100;
  FIELDS(Sprite, texture, region, pivot, edges, pixelsPerUnit)

  Vec2 Pixels() const;
  Vec2 Size() const { return Pixels() / pixelsPerUnit; }
  /// In parts of the texture, from its bottom left.
  Rect Region() const;
};
ASSET_FOLDER(sprites, Sprite)

}  // namespace Engine
