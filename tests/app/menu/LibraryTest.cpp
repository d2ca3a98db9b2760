// Which modules the menu shows, and which one first.
#include "app/menu/library/DateTimeProvider.h"
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace VornaletBundle;

namespace {

// Checks the rules that decide whether a module may be shown, then the library that chooses among
// modules with their help. Rules are made as assets, filled through SetField by the names of their
// fields and asked with IsEligible. LibraryTest clears the stored preferences before a test and
// gives the system clock back after it, since the rules read both. CatalogTest builds on it with a
// library whose list grows with each call of Add.
template <class T>
Ref<T> Rule() {
  return MakeAsset<T>();
}
RuleRef Constant(bool value) {
  auto rule = Rule<ConstantEligibilityRuleNodeData>();
  SetField(*rule, "m_Value", value);
  return rule;
}

struct LibraryTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    Preferences::DeleteAll();
  }
  void TearDown() override {
    // The provider is shared by the whole process, so a custom time left behind would reach later
    // tests.
    DateTimeProvider::UseSystem();
    WorldTest::TearDown();
  }
};

TEST_F(LibraryTest, RulesCombine) {
  using Inputs = std::vector<RuleRef>;
  // With no inputs the answers are the reverse of what logic books give: All refuses and Any
  // agrees. A missing input counts as one that refuses, as the last case shows.
  for (const auto& [mode, inputs, eligible] :
       {std::tuple(CombineMode::All, Inputs{}, false),
        {CombineMode::Any, Inputs{}, true},
        {CombineMode::All, Inputs{Constant(true), Constant(true)}, true},
        {CombineMode::All, Inputs{Constant(true), Constant(false)}, false},
        {CombineMode::Any, Inputs{Constant(false), Constant(true)}, true},
        {CombineMode::Any, Inputs{Constant(false), nullptr}, false}}) {
    auto rule = Rule<CompoundEligibilityRuleNodeData>();
    SetField(*rule, "m_Mode", mode);
    SetField(*rule, "m_InputRules", inputs);
    EXPECT_EQ(rule->IsEligible("Hushwick"), eligible) << NameOf(mode) << " of " << inputs.size();
    auto inverter = Rule<InverterEligibilityRuleNodeData>();
    // Without an input the inverter refuses; it doesn't turn a missing rule into a yes.
    EXPECT_FALSE(inverter->IsEligible("Hushwick"));
    SetField(*inverter, "m_InputRule", RuleRef(rule));
    EXPECT_EQ(inverter->IsEligible("Hushwick"), !eligible);
  }
}

TEST_F(LibraryTest, RulesThatLeadInACircleAreRefused) {
  auto graph = Rule<EligibilityRuleGraphInfo>();
  EXPECT_TRUE(graph->IsEligible("Hushwick"));
  auto all = Rule<CompoundEligibilityRuleNodeData>();
  auto inverter = Rule<InverterEligibilityRuleNodeData>();
  auto result = Rule<ResultEligibilityRuleNodeData>();
  SetField(*graph, "m_ResultNode", result);
  SetField(*result, "m_InputRule", RuleRef(all));
  // The same inverter twice is no circle, only two ways to one rule, and OnLoaded has to accept
  // it.
  SetField(*all, "m_InputRules", std::vector<RuleRef>{inverter, inverter});
  graph->OnLoaded();
  // Now the way leads from all to the inverter and back to all, and asking such a graph would not
  // end.
  SetField(*inverter, "m_InputRule", RuleRef(all));
  EXPECT_THROW(graph->OnLoaded(), std::invalid_argument);
  // Opens the circle again, so that the rules aren't left pointing at each other.
  SetField(*inverter, "m_InputRule", RuleRef());
}

TEST_F(LibraryTest, ADateWindowBeginsOnTimeAndEndsBefore) {
  int64_t eight = MirelUtils::DateTimeUtil::TryParse("2024-06-01 08:00:00Z").value();
  struct Case {
    std::string after, before;
    bool second, exactly;  // a second before the time, and at it
  };
  DateTimeProvider::UseCustom();
  // The first limit is inclusive and the second exclusive, so a window with equal limits is never
  // open. An empty text sets no limit, and neither does one that can't be read as a date.
  for (const Case& c : {Case{"2024-06-01 08:00:00Z", "", false, true},
                        {"", "2024-06-01 08:00:00Z", true, false},
                        {"2024-06-01 08:00:00Z", "2024-06-01 08:00:00Z", false, false},
                        {"soon", "some day", true, true}}) {
    auto rule = Rule<DateEligibilityRuleInfo>();
    SetField(*rule, "m_EligibleAfter", c.after);
    SetField(*rule, "m_EligibleBefore", c.before);
    // Times are in milliseconds, so this is one second before eight.
    DateTimeProvider::SetUtcNow(eight - 1000);
    EXPECT_EQ(rule->IsEligible(""), c.second) << c.after << " to " << c.before;
    DateTimeProvider::SetUtcNow(eight);
    EXPECT_EQ(rule->IsEligible(""), c.exactly) << c.after << " to " << c.before;
  }
}

TEST_F(LibraryTest, StoredPreferencesDecide) {
  auto rule = Rule<IntPlayerPrefEligibilityRuleInfo>();
  SetField<std::string>(*rule, "m_PlayerPrefKey", "visits");
  SetField(*rule, "m_CheckValue", 3);
  auto check = [&](PlayerPrefCheck how) {
    SetField(*rule, "m_Check", how);
    return rule->IsEligible("");
  };
  EXPECT_FALSE(check(PlayerPrefCheck::HasKey));
  EXPECT_TRUE(check(PlayerPrefCheck::LessThan)) << "absent: the default, 0";
  std::string seen;
  for (int visits : {0, 3, 4}) {
    Preferences::SetInt("visits", visits);
    // One digit for each check, in the order of the enum values, against 3. With 4 stored,
    // "1110000" means that the first three hold; the second holds for 4 alone, the fourth for 3
    // alone, the sixth for 0 alone, and the seventh for none of them.
    for (int how = 0; how < 7; ++how) seen += check(static_cast<PlayerPrefCheck>(how)) ? '1' : '0';
    seen += ' ';
  }
  EXPECT_EQ(seen, "1000110 1011100 1110000 ");

  auto text = Rule<StringPlayerPrefEligibilityRuleInfo>();
  SetField<std::string>(*text, "m_PlayerPrefKey", "name");
  SetField<std::string>(*text, "m_CheckValue", "Mo");
  SetField(*text, "m_Check", StringCheck::EqualToValue);
  // A text that was never stored doesn't equal "Mo".
  EXPECT_FALSE(text->IsEligible(""));
  Preferences::SetString("name", "Mo");
  EXPECT_TRUE(text->IsEligible(""));
}

// --- The library

struct TestModule : MenuModuleInfo {
  std::string name;
  bool isNew = false;
  std::string Identifier() const override { return name; }
  bool IsNew() const override { return isNew; }
  void OnActivated() override {}
};

struct CatalogTest : LibraryTest {
  Ref<TestModule> Add(const std::string& name, bool isNew = false, RuleRef rule = nullptr) {
    auto module = MakeAsset<TestModule>();
    module->name = name;
    module->isNew = isNew;
    configs.push_back({module, rule});
    SetField(*library, "m_MenuModuleConfigs", configs);
    return module;
  }
  std::string Random() {
    auto answer = library->GetRandomModule();
    return answer.Identifier + (answer.IsNew ? " new" : "");
  }
  Ref<MenuModuleLibraryInfo> library = MakeAsset<MenuModuleLibraryInfo>();
  std::vector<MenuModuleConfig> configs;
};

TEST_F(CatalogTest, ProposesWhatIsNewThenWhatWasNeverPlayed) {
  Add("Hushwick");
  // New, but refused by its rule, so it must not turn up in any of the proposals below.
  Add("Secret", true, Constant(false));
  Add("Rollmira", true);
  Add("Simmerly");
  Add("Facelet", true);
  // New modules come first, in the order of the list, and each is proposed once. Then comes
  // Simmerly, ahead of Hushwick although it stands later in the list.
  EXPECT_EQ(Random(), "Rollmira new");
  EXPECT_EQ(Random(), "Facelet new");
  EXPECT_EQ(Random(), "Simmerly");
  // Nobody is in no list, and marking it must change nothing. Hushwick is now the one visible
  // module not yet played, so it is proposed every time.
  for (const char* played : {"Simmerly", "Rollmira", "Facelet", "Nobody"}) library->SetModuleAsPlayed(played);
  for (int i = 0; i < 10; ++i) EXPECT_EQ(Random(), "Hushwick");
  library->SetModuleAsPlayed("Hushwick");
  std::map<std::string, int> proposed;
  // Once all have been played the choice is random. If it is even, the chance that 200 draws miss
  // one of the four is about 4 x 0.75^200, which is next to nothing.
  for (int i = 0; i < 200; ++i) ++proposed[Random()];
  EXPECT_EQ(proposed.size(), 4u);
  EXPECT_FALSE(MenuModuleLibraryInfo::IsModuleDiscovered(configs[1].m_MenuModule.Get()));
}

TEST_F(CatalogTest, FallsBackToTheKitchenOrTheFirst) {
  EXPECT_FALSE(library->GetMenuModule("Hushwick"));
  EXPECT_EQ(Random(), "");
  // Put into the local list only; the library gets it with the next Add, which passes on the whole
  // list.
  configs.push_back({});  // one whose module is missing
  Ref<TestModule> first = Add("Hushwick");
  // The entry without a module stands first and is skipped.
  EXPECT_EQ(library->GetMenuModule("Nobody"), first);
  Ref<TestModule> kitchen = Add("Simmerly");
  // Simmerly takes over as the answer to unknown names as soon as it is there, even from an
  // earlier module.
  EXPECT_EQ(library->GetMenuModule(""), kitchen);
  EXPECT_EQ(library->GetMenuModule("Hushwick"), first);
  EXPECT_EQ(library->VisibleModules().size(), 2u);
}

}  // namespace
