/// Something to draw into: a picture with depth behind it, whose size can change at any time.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class Target {
public:
  Target() = default;
  Target(const Target&) = delete;
  ~Target() { Release(); }

  /// Nothing happens when it is so already. More than one sample smooths the edges.
  void Prepare(Int2 size, int samples = 1);
  void Release();
  /// All drawing goes here from now on.
  void Use() const;
  /// Nobody will ask how far away anything in it was: that need not leave the graphics processor.
  void ForgetDepth() const;
  /// Copies the picture into another one without smooth edges, stretched when that has another size.
  void CopyTo(const Target& other, bool depthToo = false) const;

  Int2 Size() const { return size; }
  bool IsReady() const;
  unsigned Framebuffer() const { return samples > 1 ? smooth : plain; }
  unsigned ColorTexture() const { return color; }

private:
  void MakeSmooth();

  Int2 size{0};
  int samples = 0;
  int context = 0;
  unsigned plain = 0, color = 0, depth = 0;
  unsigned smooth = 0, smoothColor = 0, smoothDepth = 0;  // the one with several samples
};

}  // namespace Engine
