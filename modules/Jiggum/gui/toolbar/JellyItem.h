#pragma once
// A jelly of the toolbar: chosen by a tap, or pulled out into the world.
#include "modules/Jiggum/gui/toolbar/GuiToolbar.h"
#include "modules/Jiggum/jellies/JellySlot.h"

namespace Jiggum {

class JellyItem : public GuiItem {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  CompoundType GetCompoundType() const override { return CompoundType(Type); }

 private:
  JellyType Type = JellyType::Red;
  std::shared_ptr<PanGesture> pan_;
  JellySlot slot_{2};
};

}  // namespace Jiggum
