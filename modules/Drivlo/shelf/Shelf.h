#pragma once
// The strip of toys at the bottom of the screen. Each slot shows a small model of what it hands out, and has
// only so many. What comes out of the world's file goes through its slot, too.
#include <string>
#include <vector>

#include "modules/Drivlo/gui/GuiElement.h"
#include "modules/Drivlo/saves/WorldSaveContainer.h"

namespace Drivlo {

class QVDraggable;
struct VirtualTouch;

struct QVShelfItemConfig {
  std::vector<std::string> prefabName;  // variants, handed out in turn
  bool useCustomScale = false, useCustomYScale = false;
  float customScale = 1, customYScale = 1;
  std::vector<float> customScaleArray;  // a scale a variant; without: all have the same
  int amountInShelf = 2;                // on the strongest devices
  void Fields(engine::FieldVisitor& f);
  QVItemConfig Item(int index) const;
};

class QVShelfItem final : public QVGUIElement {
 public:
  using Object = engine::Ref<engine::SceneObject>;
  static constexpr float HeightOffsetForNewObjects = 23;  // from the ground toward the camera

  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Offer(const QVShelfItemConfig& config);

  // Under the finger, which carries it on. False when the slot is empty.
  bool GrabObjectFromShelf(engine::Vector2 point);
  void RestoreItem(bool full);  // one came back, or all
  void SetIconImage(bool turnOff);
  void ConstrainCurrentAmountPerDevice();
  // For the file. None when there is no such template or no slot for it.
  static Object InstantiatePrefabFromConfig(const QVItemConfig& config, int index,
                                            const engine::Vector3& position,
                                            const engine::Quaternion& rotation);

  QVShelfItemConfig myConfig;
  int currentAmount = 0, maxAmount = 0;

 private:
  void CreateInstance(engine::Vector2 point);
  engine::Vector3 PlaceUnder(engine::Vector2 point) const;
  engine::Routine DraggableSetup(engine::Ref<QVDraggable> draggable, VirtualTouch touch);
  static void FinishPrefab(engine::SceneObject& object, const QVItemConfig& config, int index);
  void ShowModel();

  Object iconMesh;  // what the model stands on
  float iconSize_ = 1.9f;
  int curPrefabIndex_ = 0;
};

class QVShelfSetup final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // The slots in a row, under the object that scrolls.
  std::vector<engine::Ref<QVShelfItem>> CreateShelfItems(engine::SceneObject& holder);

  std::vector<QVShelfItemConfig> itemConfigs;
  float xInterval = 4, shelfItemScale = 1, itemRadius = 0;

 private:
  std::string shelfItemPrefabName = "tmpShelfItem";
};

// What was laid out for a 4:3 screen keeps its left edge, its right edge or its middle at the same share of
// the width.
class QVAlignable final : public engine::Component {
 public:
  enum class Alignment { Left = 0, Right = 1, Center = 2 };
  void Fields(engine::FieldVisitor& f) override { f("m_Alignment", alignment); }
  void OnStart() override;

 private:
  Alignment alignment = Alignment::Center;
  engine::Vector3 rendererOffset_;
};

}  // namespace Drivlo
