/// Something to draw into, whose size can change at any time.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class Target {
public:
  struct Kind {
    int samples = 1;       // more than one for smooth edges; devices that can't do as many get fewer
    bool hasDepth = true;  // without, everything lies over what was drawn before

    bool operator==(const Kind&) const = default;
  };

  Target() = default;
  Target(const Target&) = delete;
  ~Target() { Release(); }

  /// Nothing happens when it is so already.
  void Prepare(Int2 size, Kind kind);
  void Prepare(Int2 size) { Prepare(size, wanted); }
  void Release();
  /// All drawing goes here from now on.
  void Use() const;
  /// Nobody will ask how far away anything in it was: that need not leave the graphics processor.
  void ForgetDepth() const;
  /// Gives its picture away, without smooth edges, and stretched when the other one has another size.
  void MoveTo(const Target& other);

  Int2 Size() const { return size; }
  bool IsReady() const;
  unsigned Framebuffer() const { return frame; }
  /// None with more than one sample.
  unsigned ColorTexture() const { return texture; }

private:
  bool Make(int samples);

  Int2 size{0};
  Kind wanted;
  int context = 0;
  unsigned frame = 0, texture = 0, smoothColor = 0, depth = 0;
  std::unique_ptr<Target> flat;  // on the way to another size: several samples can't be stretched
};

}  // namespace Engine
