#pragma once

namespace Engine {

/// A component that moves out of sight before it deactivates its object. Whoever activates that meanwhile wants it
/// back: it is gone at once, and comes anew.
class IClosing {
public:
  virtual bool IsClosing() const = 0;

protected:
  ~IClosing() = default;
};

}  // namespace Engine
