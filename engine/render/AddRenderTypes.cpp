#include "engine/render/AddRenderTypes.h"

#include "engine/core/Type.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace engine {

void AddRenderTypes() {
  Types::Add<Texture>("Texture");
  Types::Add<Sprite>("Sprite");
  Types::Add<Shader>("Shader");
  Types::Add<Material>("Material");
  Types::Add<Mesh>("Mesh");
  Types::Add<Camera>("Camera");
  Types::Add<MeshRenderer>("MeshRenderer");
  Types::Add<SpriteRenderer>("SpriteRenderer");
}

}  // namespace engine
