#pragma once
// The developers' overlay: pages and small windows over everything else. Nobody meets it by chance: the top
// left corner of the screen must be held for 20 seconds, and the smiley that then appears be pressed within
// three.
//
// Any part of the app may bring a page; it goes with the object that it belongs to:
//   DevUI::AddPage("Trains", this, {this, &Trains::DrawPage}, {}, false, true);
#include <memory>
#include <string>
#include <vector>

#include "engine/gui/Gui.h"
#include "framework/base/objects/Singleton.h"
#include "framework/debug/console/ConsoleView.h"
#include "framework/debug/overlay/DevUIPages.h"
#include "framework/debug/overlay/DevUISettings.h"
#include "framework/debug/windows/DebugCamera.h"
#include "framework/debug/windows/DebugClients.h"
#include "framework/play/touch/Touch.h"

namespace MirelDebug {

class BugReport;

class DevUI : public MirelCore::Singleton<DevUI>, public MirelTouch::ISingleTouchObserver {
 public:
  static constexpr const char* kObjectName = "DevUI";
  enum class DevUIState { Hidden, Button, Visible, Minimized };

  static void CreateDevUI() { Instance(); }  // after the first scene
  static engine::Ref<DevUI> Current() { return instance_; }

  // Only what is meant for released builds is taken. None when it isn't, or when a page has that name
  // already.
  using DrawPage = DevUIPage::DrawPage;
  static std::shared_ptr<DevUIPage> AddPage(const std::string& pageName, engine::Object* context,
                                            DrawPage onDrawPage, DrawPage onPostDrawPage = {},
                                            bool silent = false, bool availableInRelease = false);
  // About several objects. DefaultDrawGroupPage lists them.
  static std::shared_ptr<DevUIPage> AddGroupPage(const std::string& pageName, DevUIPage::Group contexts,
                                                 DrawPage onDrawPage, DrawPage onPostDrawPage = {},
                                                 bool silent = false, bool availableInRelease = false);
  static void DefaultDrawGroupPage(DevUIPage& page);
  static std::shared_ptr<DebugOnGUIClient> AddDebugOnGUI(
      const std::string& name, engine::Object* context, engine::Action onDebugGUI,
      engine::Delegate<bool(engine::Vector2)> guiHitTestFunc = {}, bool silent = false,
      bool availableInRelease = false);

  // From here on, what the app knows of a family can be read and sent: whoever opens it is asked first, and it
  // opens when that is called which the delegate gets.
  static inline engine::Delegate<void(engine::Action)> AskGrownUp;
  void ShowToGrownUp(const std::string& page = {});

  DevUIState State() const { return m_State; }
  void SetState(DevUIState state);
  void Show() { SetState(DevUIState::Visible); }
  void Hide() { SetState(DevUIState::Hidden); }
  void ShowPage(const std::string& name);
  float Scale() const { return m_Settings.Scale(); }   // pixels a point
  bool HitTest(engine::Vector2 screenPosition) const;  // pixels from the bottom left
  engine::Ref<engine::GuiSkin> Skin() const { return m_skin; }

  // --- The console. Lines are about an object; those of a group may be made to appear over the game.
  void AddConsoleMessageGroup(const std::string& name, engine::Object* context, int order = 0);
  engine::Ref<engine::SceneObject> AddConsoleMessageGroup(const std::string& name, int order = 0);
  std::vector<ConsoleMessage> ConsoleMessagesCopy() const;
  // From any thread; not in the engine's log.
  static void AddToConsole(engine::LogKind kind, const std::string& message, const engine::Object* context,
                           bool forceToast = false) {
    MirelDebug::Console::AddToConsole(kind, message, context, forceToast);
  }
  static void LogJson(engine::LogKind kind, const engine::Object* context, const std::string& format,
                      const std::string& json);

  // --- The small picture that follows an object
  static void LookAt(engine::Ref<engine::SceneObject> target);
  bool IsLookingAt(int32_t context) const;  // at the object with that number, or at one of its components
  static engine::Ref<engine::SceneObject> FindOwner(int32_t context);

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnGui() override;
  void OnDisable() override;
  void OnDestroy() override;
  bool OnTouchBegan(MirelTouch::Touch& touch) override { return HitTest(touch.Position()); }

 private:
  void MakeStyles();
  void OnCreateBugReport(BugReport& report);

  void FindPlaces();
  void DrawHiddenButton();
  void DrawRevealedButton();
  void DrawWindow();
  void DrawHeader();
  void DrawMinimized();

  engine::Ref<engine::GuiSkin> m_skin;
  engine::GuiStyle m_ButtonStyle, m_PopupListStyle;

  DevUIState m_State = DevUIState::Hidden;
  double m_StateStartTime = 0;
  engine::Rect m_ButtonRect, m_WindowRect, m_WindowRectMinimized;
  bool m_IsButtonHeld = false, m_IsFullScreen = false;
  float m_ButtonDownTime = 0, m_RequiredButtonDownTime = 20;

  DevUIPages m_Pages;
  DebugClients m_Clients;
  MirelDebug::Console m_Console;
  ConsoleView m_ConsoleView{*this, m_Console};
  DevUISettings m_Settings{m_Console};
  DebugCamera m_DebugCamera;
  engine::Listening heard_;
};

}  // namespace MirelDebug
