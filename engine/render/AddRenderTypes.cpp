/*
 * Registers rendering classes under the names content uses for them, and ties file endings to the
 * functions that make textures and shaders from bytes. It has to run before content that uses
 * these names or endings is loaded.
 */
#include "engine/render/AddRenderTypes.h"

#include "engine/content/AssetKinds.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TrailRenderer.h"

namespace engine {

void AddRenderTypes() {
  Types::Add<Texture>("Texture");
  // Both endings lead to the same function.
  for (const char* ending : {".png", ".jpg"}) AssetKinds::Add<&Texture::FromBytes>(ending);
  Types::Add<Sprite>("Sprite");
  Types::Add<Shader>("Shader");
  AssetKinds::Add<&Shader::FromBytes>(".shader");
  Types::Add<Material>("Material");
  Types::Add<Mesh>("Mesh");
  Types::Add<Camera>("Camera");
  Types::Add<MeshRenderer>("MeshRenderer");
  Types::Add<SkinnedMeshRenderer>("SkinnedMeshRenderer");
  Types::Add<SpriteRenderer>("SpriteRenderer");
  Types::Add<LineRenderer>("LineRenderer");
  Types::Add<TrailRenderer>("TrailRenderer");
}

}  // namespace engine
