// The developers' page of the menu.
#include "app/menu/library/DateTimeProvider.h"
#include "app/menu/scene/MenuDevUI.h"
#include "engine/gui/Gui.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace VornaletBundle;

namespace {

// Types dates into the developers' page and checks how many modules the library then shows. Page
// draws the real page from OnGui, so a text put into CustomDateTime takes effect while Frames
// runs.
struct Page : MenuDevUI {
  void OnGui() override {
    MirelDebug::DevUIPage page;
    OnDrawDevUI(page);
  }
};
struct Named : MenuModuleInfo {
  std::string Identifier() const override { return Name(); }
  bool IsNew() const override { return false; }
  void OnActivated() override {}
};

TEST_F(WorldTest, ADeveloperSeesTheMenuOfAnotherDay) {
  ASSERT_TRUE(Display::Open({.width = 600, .height = 500, .headless = true}));
  StartRendering();
  StartGui();
  auto rule = MakeAsset<DateEligibilityRuleInfo>();
  rule->SetName("Christmas");
  SetField<std::string>(*rule, "m_EligibleAfter", "2050-12-01 00:00:00Z");
  auto always = MakeAsset<Named>(), later = MakeAsset<Named>();
  always->SetName("Hushwick");
  later->SetName("Sleigh");
  auto library = MakeAsset<MenuModuleLibraryInfo>();
  // Hushwick has no rule and is shown on any day; Sleigh waits for December 2050.
  SetField(*library, "m_MenuModuleConfigs", std::vector<MenuModuleConfig>{{always, nullptr}, {later, rule}});
  auto controller = SceneObject::Create("controller")->Add<MenuController>();
  SetField(*controller, "m_MenuModuleLibrary", library);
  auto page = SceneObject::Create("page")->Add<Page>();
  SetField(*page, "m_MenuController", controller);

  // Complete and unfinished dates take turns, so the clock must also go back. "2050-12-" is no
  // date: the custom provider is dropped, and by the real clock, taken to be before December 2050,
  // one module is left.
  for (const auto& [typed, modules] :
       {std::pair("2050-12-24", 2u), {"2050-12-", 1u}, {"2050-12-24 18:00", 2u}, {"", 1u}}) {
    page->CustomDateTime = typed;
    Frames(2);
    EXPECT_EQ(library->VisibleModules().size(), modules) << typed;
    bool moved = dynamic_cast<CustomDateTimeProvider*>(&DateTimeProvider::CurrentProvider());
    EXPECT_EQ(moved, modules == 2) << typed;
  }
  Display::Close();
}

}  // namespace
