#pragma once
// A large picture that takes no memory beside the GPU's: its owner is asked for the parts that changed when it is drawn.
//
//   skin = MakeAsset<OnDemandTexture>(2048, 2048, [this](const PixelArea& area) { return Seen(area); });
//   skin->Changed({100, 200, 40, 40});
#include <functional>

#include "engine/render/Texture.h"

namespace engine {

struct PixelArea {
  int x = 0, y = 0, width = 0, height = 0;
};

class OnDemandTexture final : public Texture {
 public:
  using Source = std::function<std::vector<Color32>(const PixelArea&)>;  // its rows, from the bottom up
  OnDemandTexture(int width, int height, Source source);
  ~OnDemandTexture() override;
  void Changed(const PixelArea& area);  // inside the picture
  unsigned GpuTexture() const override;

 private:
  void Send(const PixelArea& area) const;
  Source source_;
  mutable std::vector<PixelArea> changed_;
  mutable unsigned gpu_ = 0;
  mutable int gpuContext_ = 0;
};

}  // namespace engine
