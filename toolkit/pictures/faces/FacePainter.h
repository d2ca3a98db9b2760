#pragma once
// Draws a look of a piece of a face: one frame of 320 by 320 units about its middle.
#include "engine/render/Texture.h"
#include "toolkit/pictures/faces/FaceSheet.h"

namespace Pictures {

constexpr float kFaceFrame = 320;

// `side`: where it is on the face, from -1 (left) to 1. It tilts towards the nose.
void PaintFace(const FacePiece& piece, const FaceLook& look, float side, engine::Texture& picture);

}  // namespace Pictures
