/*
 * Registers the types of rendering, and which function makes an asset of a file by its ending;
 * both picture endings share one, which gets only the bytes.
 */
#include "engine/content/AssetKinds.h"
#include "engine/core/Type.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TrailRenderer.h"

namespace engine {

TYPES {
  Types::Add<Texture, Sprite, Shader, Material, Mesh, Camera, MeshRenderer, SkinnedMeshRenderer,
             SpriteRenderer, LineRenderer, TrailRenderer>();
  for (const char* ending : {".png", ".jpg"}) AssetKinds::Add<&Texture::FromBytes>(ending);
  AssetKinds::Add<&Shader::FromBytes>(".shader");
}

}  // namespace engine
