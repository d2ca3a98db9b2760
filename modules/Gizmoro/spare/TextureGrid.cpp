/*
 * Gives its object's material a texture of 64 by 64 and colours one pixel of it for each shot.
 */
#include "modules/Gizmoro/spare/TextureGrid.h"

#include <cmath>

#include "engine/render/Renderer.h"
#include "modules/Gizmoro/map/World.h"

using namespace engine;

namespace Gizmoro {

constexpr int kSize = 64;

void TextureGrid::OnStart() {
  texture_ = MakeAsset<Texture>(kSize, kSize);
  Get<Renderer>()->OwnMaterial().SetTexture("_MainTex", texture_);
}

void TextureGrid::shotAtPosition(const Vector3& position, int type) {
  // Both axes run backwards from the middle: 0 is pixel 32, 5 is pixel 27. Places from -31 to 32
  // fall on the texture.
  auto pixel = [](float place) { return kSize / 2 - static_cast<int>(std::nearbyint(place)); };
  texture_->SetPixel(pixel(position.x), pixel(position.z), World::Instance()->colorForBlockType(type));
  texture_->Apply();
}

}  // namespace Gizmoro
