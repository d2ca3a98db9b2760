#pragma once
// The jelly world: fingers paint, lift, mix and erase jellies, and push the view around.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "modules/Jiggum/jellies/MagicManager.h"
#include "modules/Jiggum/view/JellyEyes.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Jiggum {

// A jelly that can be chosen, and what shows that it is.
struct Choice {
  JellyType type = JellyType::None;
  engine::Ref<engine::SceneObject> mark;
  void Fields(engine::FieldVisitor& f);
};

class Game : public Pictures::PaintedToy {
 public:
  ~Game() override;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override { if (paused) Save(); }
  void OnDestroy() override { Save(); }

  // --- Buttons
  void ChooseJelly(const std::string& type);
  void TogglePen() { SetMode(mode_ == Mode::Draw ? Mode::Normal : Mode::Draw); }
  void ToggleEraser() { SetMode(mode_ == Mode::Delete ? Mode::Normal : Mode::Delete); }

 private:
  enum class Mode { Normal, Draw, Delete };
  enum class Hold { kNothing, kView, kJelly, kTool };  // what the finger on the screen does
  struct Droplet {
    engine::Vector2 at, speed;
    engine::Color color;
    float age = 0, life = 0.5f, size = 0.1f;
  };
  void Welcome();
  void SetMode(Mode mode);
  void ChooseType(CompoundType type);
  void Save();

  // --- Fingers
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  void Tap(Cell cell);
  void Lift();
  void DropHeld();
  void Press(Cell cell);
  void Walk(Cell to);
  void PickColor();
  Cell CellAt(engine::Vector2 screen) const;

  // --- What is seen
  void OnChanged(Cell cell, JellyChange change, const Jelly& jelly);
  void OnLight(Cell cell);
  void Splash(Cell cell, const engine::Color& color, int count, float speed);
  void MoveView();
  void MoveHeld();
  engine::Rect View() const;
  void PaintSections();
  void PaintSection(Cell columnRow, Section& section);
  bool Moves(Cell columnRow) const;
  void PaintFront();
  engine::Ref<engine::MeshRenderer> NewMesh(const std::string& name, float z);

  engine::Ref<engine::SceneObject> m_JellyTemplate, m_Sky, m_PenMark, m_EraserMark;
  std::vector<Choice> m_Choices;

  std::unique_ptr<SectionManager> sections_;
  std::unique_ptr<JellyManager> jellies_;
  std::unique_ptr<MagicManager> magic_;
  Wobble wobble_;
  JellyEyes eyes_;
  std::vector<Droplet> droplets_;
  std::map<Cell, double> popups_;  // when they began
  std::map<Cell, engine::Ref<engine::MeshRenderer>> meshes_;
  engine::Ref<engine::MeshRenderer> front_;

  Mode mode_ = Mode::Normal;
  CompoundType type_;
  Hold hold_ = Hold::kNothing;
  engine::Vector2 start_, last_, glide_;   // of the finger on the screen; of the view
  double startTime_ = 0, lastTapTime_ = -9, lastStep_ = -9, lastSave_ = 0;
  engine::Vector2 lastTap_;
  Cell pressed_;                           // where the tool is
  CompoundType underPen_;                  // what it may pick up
  bool hasMoved_ = false, mayPick_ = false, caughtView_ = false;

  Jelly held_;
  engine::Vector2 heldAt_, heldTarget_, heldForce_;
};

}  // namespace Jiggum
