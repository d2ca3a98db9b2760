#pragma once
// The buttons of the clinic, and what the back key does: as the home button that can be pressed now, else as
// the back button.
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/gui/GUI_Button_Abstract.h"

namespace Critterdoc {

// The one that was enabled last.
template <class T>
class FoundButton : public GUI_Button_Abstract {
 public:
  static inline engine::Ref<T> Instance;
  void OnEnable() override {
    GUI_Button_Abstract::OnEnable();
    Instance = static_cast<T*>(this);
  }
  void OnDisable() override {
    GUI_Button_Abstract::OnDisable();
    Instance = nullptr;
  }
};

class GUI_Button_Home : public FoundButton<GUI_Button_Home> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void GoHome();
  void MochTouchFinish();  // as if a finger had lifted over it

 private:
  void NotifyTouchFinish() override { GoHome(); }
  engine::Routine LeaveWithPanel();
  engine::Ref<engine::Animation> ResetFlerp;  // the panel that it lies on
};

class GUI_Button_Back : public FoundButton<GUI_Button_Back> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void GoBack();

 private:
  void NotifyTouchFinish() override { GoBack(); }
  std::string LoadLevelName;
  GUI_Controller::TransitionType TransitionType = GUI_Controller::TransitionType::Fade;
};

// Wherever it is shown, a new game begins.
class GUI_Button_Play : public GUI_Button_Abstract {
 public:
  void OnStart() override;

 private:
  void NotifyTouchFinish() override;
};

class GUI_Button_Reset : public GUI_Button_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void NotifyTouchFinish() override;
  engine::Ref<engine::Animation> ResetFlerp;
};

// No usual home button while everybody sleeps.
class UIDisabler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("homeButton", homeButton); }
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> homeButton;
};

struct GUI_Buttons {
  static void BackKey();
};

}  // namespace Critterdoc
