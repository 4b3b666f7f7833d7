/// How a value gets from one end to the other.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

/// Spring swings past its target and settles there; Punch strikes out and comes back to where it was.
ENUM(Ease, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint,
     InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBounce,
     OutBounce, InOutBounce, InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InFlash, OutFlash,
     InOutFlash, Linear, Spring, Punch)

/// How far the value is (0 its start, 1 its end) at `time` from 0 to 1.
float Eased(Ease ease, float time);

}  // namespace Engine
