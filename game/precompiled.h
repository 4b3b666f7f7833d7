// Compiled once and read by all of the game: what most of its folders need of the engine. They still include it
// themselves, so that each file compiles alone.
#pragma once
#include "engine/animation/animator.h"
#include "engine/assets/asset.h"
#include "engine/base/found.h"
#include "engine/data/guid.h"
#include "engine/events/shared.h"
#include "engine/files/preferences.h"
#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/net/http_client.h"
#include "engine/net/web_request.h"
#include "engine/physics/collider.h"
#include "engine/precompiled_objects.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
