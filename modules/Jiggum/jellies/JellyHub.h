#pragma once
// What content says about jellies: what each kind does and looks like, and what some mixtures become.
#include <array>
#include <vector>

#include "engine/scene/Asset.h"
#include "modules/Jiggum/inventory/Item.h"

namespace Jiggum {

// How a kind is drawn; mixtures have one look of their own.
enum class JellyRenderType {
  NORMAL,
  MULTI,
  ALPHA,
  WATER,
  SPACE,
  MAGIC,
  GLOSSY,
  MAGIC_ALPHA,
  CONVEYOR_UL,
  CONVEYOR_DR,
  SUPER_BOUNCE,
  DANCE,
};
inline constexpr size_t kRenderTypes = 12;

// A blade that grows on a free upper edge: where it stands, how high it is, and how far it leans.
struct Blade {
  float x = 0, height = 0, lean = 0;
  void Fields(engine::FieldVisitor& f) { f("x", x), f("height", height), f("lean", lean); }
  void ReadText(std::string_view text);  // "0.1 0.3 -0.05"
};

struct JellyBlueprint {
  JellyType Type = JellyType::None;
  JellyBehaviour Behaviour = JellyBehaviour::None;
  engine::Color BaseColor;
  int TextureIndex = 0;  // its tile in the picture of all jellies
  JellyRenderType RenderType = JellyRenderType::NORMAL;
  std::vector<Blade> Topgrowth;
  void Fields(engine::FieldVisitor& f);
};

// "Red Bouncy -> SuperBounce", or "Grass Water -> Tree1 Flower": any of the results.
struct JellyMergeCase {
  std::vector<JellyType> Recipe;
  std::vector<Item> Results;
  void Fields(engine::FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument
  bool Fits(CompoundType compoundType) const;
};

class JellyHub : public engine::Asset {
 public:
  static const JellyHub& Get();
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;

  const JellyBlueprint* BlueprintForType(JellyType type) const;
  JellyRenderType RenderTypeOf(CompoundType compoundType) const;
  // What grows on it when nothing has grown together with it above; none for most.
  const JellyBlueprint* GetValidTopGrowth(int connections, CompoundType compoundType) const;
  Item MergeResultFromCompoundType(CompoundType compoundType) const;  // none for most mixtures
  bool IsJellyTypeMergeResult(JellyType type) const;
  const std::vector<JellyMergeCase>& MergeCases() const { return m_MergeCases; }

 private:
  std::vector<JellyBlueprint> m_Blueprints;
  std::vector<JellyMergeCase> m_MergeCases;
  std::array<const JellyBlueprint*, 16> typeToBlueprint_{};
};

}  // namespace Jiggum
