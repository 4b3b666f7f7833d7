#pragma once

namespace Varnholt {

/// Animates somebody who blocks with a shield until it breaks. Numbers are lengths of clips, in seconds.
class IShieldHolderAnimator {
public:
  virtual void PlayShieldBlockStart() = 0;
  virtual void SetBlocking(bool isBlocking) = 0;
  virtual float PlayShieldBlockEnd() = 0;
  virtual void PlayShieldBreakStart() = 0;
  virtual float PlayShieldBreakEnd() = 0;
};

}  // namespace Varnholt
