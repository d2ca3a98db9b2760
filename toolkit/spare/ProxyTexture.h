#pragma once
// A picture in up to three sizes, of which only the one that suits the device is loaded.
#include <string>

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Toolkit {

class ProxyTexture : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::Texture>
  GetTexture();  // loads it when it isn't; none when the module has no such picture
  void Unload() { texture_ = nullptr; }

  // Names of pictures in the module's resources, without ending.
  std::string HighResTexture, MediumResTexture, DefaultResTexture;
  engine::Ref<DeviceLockFilter> HighResFilter, MediumResFilter;

 private:
  const std::string& Suitable() const;
  engine::Ref<engine::Texture> texture_;
};

// Shows it on its renderer.
class UseProxyTexture : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Texture", Texture); }
  void OnStart() override;

 private:
  engine::Ref<ProxyTexture> Texture;
};

}  // namespace Toolkit
