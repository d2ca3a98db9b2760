// What authors write, and what the app finds.
#include "tests/engine/content/ContentTest.h"

// Only the left half is filled, so a pixel at the left is red and one at the right transparent.
static const char kDot[] =
    R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"><rect width="10" height="10" fill="#f00"/></svg>)";

TEST_F(ContentTest, EveryKindOfFieldArrives) {
  // Settings for the pictures beside it, by file name without the extension. Drawn at scale 3, the
  // 20 by 10 picture becomes 60 pixels wide.
  Source("Pictures.yaml", "Dot: {border: [1, 2, 3, 4], scale: 3, wrap: Repeat}\n");
  Source("Dot.svg", kDot);
  Source("Words.txt", "hello");
  // Leaves out whole and share, so that these two show the defaults from OnReset. Names may be
  // written with the m_ prefix, as m_Text is, or without it. A single value stands for a list of
  // one, as in names, and "Arm as Everything 2" means the second such component on Arm.
  Source("All.template", R"(
position: [1, 2]
rotation: 90
scale: 2
layer: UI
tag: Player
Everything:
  flag: yes
  small: -5
  large: 9000000000000000000
  mask: [Default, UI]
  exact: 0.1
  m_Text: "two\nlines"
  mood: [Scared, Bold]
  flat: [1, 2]
  place: [1, 2, 3]
  four: [1, 2, 3, 4]
  turn: [0, 90, 0]
  color: "#ff000080"
  tint: "#0f0"
  area: [1, 2, 3, 4]
  names: Ann
  path: [[1, 2], [3, 4]]
  step: {seconds: 3}
  steps: [{name: a}, {name: b, seconds: 2}]
  object: Arm
  other: Arm as Everything 2
  others: [., Arm]
  sprite: Dot.svg
  texture: Dot.svg
  words: Words.txt
  wordsGuid: Words.txt
  onWave: [Wave value on Arm, SetActive true on Arm, Wave 5]
children:
  Arm:
    active: false
    Everything: {enabled: false}
    Everything 2: {text: second}
)");
  PackAndOpen();
  // Asking for a component gives the one on the template's root. It is the loaded template itself,
  // not a copy put into the world.
  Ref<Everything> all = Resources::Load<Everything>("All");
  ASSERT_TRUE(all);
  SceneObject& root = all->Owner();
  EXPECT_EQ(root.Name(), "All");
  EXPECT_TRUE(root.IsTemplate());
  EXPECT_EQ(root.LocalPosition(), Vector3(1, 2, 0));
  EXPECT_EQ(root.LocalRotation(), Quaternion::Euler(0, 0, 90));
  EXPECT_EQ(root.LocalScale(), Vector3(2, 2, 2));
  EXPECT_EQ(root.Layer(), 5);
  EXPECT_TRUE(root.HasTag("Player"));
  EXPECT_TRUE(all->flag);
  EXPECT_EQ(all->small, -5);
  EXPECT_EQ(all->whole, 7) << "an authoring default";
  EXPECT_EQ(all->large, 9000000000000000000u);
  // Layer names become bits: Default is layer 0 and UI layer 5, so the mask is 1 + 32 = 33.
  EXPECT_EQ(all->mask, 1u | 1u << 5);
  EXPECT_EQ(all->share, 0.5f);
  EXPECT_EQ(all->exact, 0.1);
  EXPECT_EQ(all->text, "two\nlines");
  // OnLoaded copied the text into loadedWith, so it must have run after the fields were filled.
  EXPECT_EQ(all->loadedWith, "two\nlines");
  // The names in the list are combined as bits: kScared 4 and kBold 8 make 12.
  EXPECT_EQ(static_cast<int>(all->mood), 12);
  EXPECT_EQ(all->flat, Vector2(1, 2));
  EXPECT_EQ(all->place, Vector3(1, 2, 3));
  EXPECT_EQ(all->four, Vector4(1, 2, 3, 4));
  EXPECT_EQ(all->turn, Quaternion::Euler(0, 90, 0));
  EXPECT_EQ(Color32(all->color), Color32(255, 0, 0, 128));
  EXPECT_EQ(all->tint, Color32(0, 255, 0));
  EXPECT_EQ(all->area, (Rect{1, 2, 3, 4}));
  EXPECT_EQ(all->names, std::vector<std::string>{"Ann"});
  EXPECT_EQ(all->path, (std::vector<Vector2>{{1, 2}, {3, 4}}));
  EXPECT_EQ(all->step.seconds, 3);
  ASSERT_EQ(all->steps.size(), 2u);
  // The first step names no seconds and keeps the 1 that Step begins with.
  EXPECT_EQ(all->steps[0].seconds, 1);
  EXPECT_EQ(all->steps[1].name, "b");

  SceneObject& arm = root.Child(0);
  EXPECT_FALSE(arm.ActiveSelf());
  EXPECT_EQ(arm.Layer(), 5) << "as the object above";
  auto armParts = arm.GetAll<Everything>();
  EXPECT_FALSE(armParts[0]->Enabled());
  EXPECT_EQ(all->object, &arm);
  EXPECT_EQ(all->other->text, "second");
  // The dot stands for the object that is being written. Without a number, a reference means the
  // first component of the type, hence armParts[0].
  EXPECT_EQ(all->others, (std::vector<Ref<Everything>>{all, armParts[0]}));
  EXPECT_EQ(all->words->Text(), "hello");
  // This field is a string, yet it holds the 32 digits of the file's guid and not the path that
  // was written.
  EXPECT_EQ(all->wordsGuid.size(), 32u);
  // Three calls follow in one go. "Wave value on Arm" passes on the 2, "SetActive true on Arm"
  // wakes the object, and "Wave 5" names no object, so it goes to this one with its fixed 5. Arm's
  // component is reached although it is disabled and its object was inactive.
  all->onWave(2);
  EXPECT_EQ(all->waves, 5);
  EXPECT_EQ(armParts[0]->waves, 2);
  EXPECT_TRUE(arm.ActiveSelf());
  ASSERT_TRUE(all->sprite);
  EXPECT_EQ(all->sprite->texture, all->texture);
  // The size comes from the 20 by 10 of the drawing at 100 pixels to the unit, while border, given
  // in the drawing's measure, is multiplied by the scale: 1, 2, 3, 4 become 3, 6, 9, 12.
  EXPECT_EQ(all->sprite->Size(), Vector2(0.2f, 0.1f)) << "however sharp it was drawn";
  EXPECT_EQ(all->sprite->border, Vector4(3, 6, 9, 12));
  EXPECT_EQ(all->texture->Width(), 60);
  EXPECT_EQ(all->texture->Wrap(), WrapMode::kRepeat);
  EXPECT_EQ(all->texture->Pixel(2, 2), Color32(255, 0, 0));
  EXPECT_EQ(all->texture->Pixel(all->texture->Width() - 2, 2).a, 0);
}

TEST_F(ContentTest, TemplatesBeginAsCopiesOfOthers) {
  Source("ui/Dialog.template", R"(
Everything: {text: dialog, whole: 1, other: Title, step: {name: slow, seconds: 2}}
children:
  Panel:
    children:
      Title: {Everything: {text: title}}
      Icon: {Everything: {other: Title}}
)");
  // Its base is itself the base of two objects in the scene, so values come down through three
  // files. What stands under change alters objects that are inherited, and what stands under
  // children adds new ones.
  Source("ui/Question.template", R"(
base: Dialog.template
Everything: {text: question, step: {seconds: 5}}
change:
  Panel/Title: {position: [0, 1], Everything: {text: "Sure?"}}
remove: Panel/Icon
children:
  Answer: {Everything: {other: Title}}
)");
  // The Title at the top of the scene is a trap: a reference by name that was looked up in the
  // whole scene could end there instead of inside the dialog.
  Source("Room.scene", R"(
objects:
  First: {base: ui/Question.template}
  Second: {base: ui/Question.template, change: {Panel/Title: {Everything: {whole: 3}}}}
  Title: {}
)");
  PackAndOpen();
  auto load = Scenes::LoadAsync("Room", LoadMode::kSingle);
  Frames(3);
  ASSERT_TRUE(load->Done() && !load->failed);
  for (const char* name : {"First", "Second"}) {
    Ref<SceneObject> dialog = World::Find(name);
    ASSERT_TRUE(dialog);
    Ref<Everything> own = dialog->Get<Everything>();
    Ref<SceneObject> title = dialog->FindChild("Panel/Title");
    EXPECT_EQ(own->text, "question");
    EXPECT_EQ(own->whole, 1);
    // A nested value is merged field by field: the name is still the one from Dialog, while
    // Question replaced the seconds.
    EXPECT_EQ(own->step.name, "slow");
    EXPECT_EQ(own->step.seconds, 5);
    EXPECT_EQ(own->other, title->Get<Everything>()) << "its own title, not the scene's";
    EXPECT_EQ(dialog->FindChild("Answer")->Get<Everything>()->other, title->Get<Everything>());
    EXPECT_EQ(title->Get<Everything>()->text, "Sure?");
    // Only Second changes this in the scene. In First nobody wrote it, so it is the 7 from
    // OnReset.
    EXPECT_EQ(title->Get<Everything>()->whole, std::string_view(name) == "Second" ? 3 : 7);
    EXPECT_EQ(title->LocalPosition(), Vector3(0, 1, 0));
    EXPECT_FALSE(dialog->FindChild("Panel/Icon"));
  }
  EXPECT_EQ(Logged(), "");
}

TEST_F(ContentTest, AssetsHoldOthersAndShareThem) {
  Source("Morning.asset", "class: HourRule\nguid: 0123456789abcdef0123456789abcdef\nfrom: 8\n");
  // The anchor &late names a rule that is written in place, and *late must lead to that same
  // object, not to a second one with equal values.
  Source("Rules.asset", R"(
class: AllRules
rules:
  - &late {class: HourRule, from: 20}
  - Morning.asset
  - class: AllRules
    rules: [*late]
)");
  Source("More.asset", "base: Rules.asset\npartner: Rules.asset\n");
  // Authors use the name that Fields gives, m_Friend without its prefix. The C++ member is called
  // partner, and that name means nothing here.
  ASSERT_EQ(Pack(), (std::vector<std::string>{"More.asset:2: Test.AllRules has no field partner."}));
  Source("More.asset", "base: Rules.asset\nfriend: Rules.asset\n");
  PackAndOpen();
  auto rules = Resources::Load<AllRules>("More");
  ASSERT_TRUE(rules);
  // The inherited list begins with the rule for 20 o'clock, which doesn't hold, and one such rule
  // is enough.
  EXPECT_FALSE(rules->Holds());
  EXPECT_EQ(rules->AssetPath(), "More.asset");
  EXPECT_EQ(rules->rules[1], Resources::Load<HourRule>("Morning").Get());
  EXPECT_EQ(rules->rules[2].As<AllRules>()->rules[0], rules->rules[0]);
  EXPECT_EQ(rules->partner, Resources::Load<AllRules>("Rules"));
}

TEST_F(ContentTest, FaultsAreSaidWithTheirPlace) {
  // These stay for the whole test as targets: one that has an Everything, one that lacks it, and
  // an asset that is no text.
  Source("Other.template", "Everything:\n");
  Source("Empty.template", "");
  Source("Hour.asset", "class: HourRule\n");
  // The problem begins with the line it is expected on. The loop puts the file's name in front.
  struct Case {
    const char *text, *problem;
  } const cases[] = {
      {"Everyting: {}", "1: There is no component Everyting. Is it Everything?"},
      {"\nEverything:\n  wole: 1", "3: Test.Everything has no field wole. Is it whole?"},
      {"Everything: {whole: many}", "1: whole needs a whole number or a layer, not \"many\"."},
      {"Everything: {small: 300}", "1: small can't hold 300."},
      {"Everything: {share: [1]}", "1: share needs a number, not a list."},
      {"Everything: {flag: 2}", "1: flag needs true or false, not \"2\"."},
      {"Everything: {mood: Angry}", "1: mood can't be \"Angry\", only Calm, Scared, Bold."},
      {"Everything: {place: [1]}", "1: place needs 2 or 3 numbers: [1, 2, ...]."},
      {"Everything:\n  color: #fff\n",
       "2: color needs a colour in quotes, since # begins a comment: \"#5A4394\"."},
      {"Everything:\n  steps:\n    - {name: a}\n    - {nme: b}", "4: This has no field nme. Is it name?"},
      {"Everything: {other: Leg}", "1: other refers to an object that isn't there: Leg."},
      {"Everything: {other: Lost.template}", "1: other refers to a file that isn't there: Lost.template."},
      {"Everything: {other: Empty.template}",
       "1: other can't refer to Empty.template, which is no Everything."},
      {"Everything: {words: Hour.asset}", "1: words can't refer to Hour.asset, which is no TextAsset."},
      {"Everything: {object: Arm}\nchildren: {A: {children: {Arm: }}, B: {children: {Arm: }}}",
       "1: object isn't clear: Several objects are called Arm: It/A/Arm and It/B/Arm. Write more of the "
       "path."},
      {"base: Nothing.template", "1: There is no template Nothing.template."},
      {"base: It.template", "1: It.template is its own base."},
      {"base: Other.template\nchange: {Arm: {}}", "2: It has no Arm below it."},
      {"base: Other.template\nremove: Arm", "2: It has no Arm to remove."},
      {"Everything: {onWave: Wavee on .}", "1: It has no operation Wavee. Is it Wave?"},
      {"Everything:\n  onWave: Wave on Leg", "2: onWave refers to an object that isn't there: Leg."},
      {"Test.Everyting: {}", "1: There is no component Test.Everyting. Is it Test.Everything?"},
      {"guid: 12", "1: A guid has 32 hexadecimal digits."},
      {"Everything: {whole: 1", "1: The text can't be read: end of map flow not found."},
      {"children:\n  A:\n  A:",
       "3: There is a second object A. Objects of the same name are written as a list."},
  };
  // Each case overwrites It.template. The whole list is compared, so a mistake must be told once
  // and mustn't bring others in its wake.
  for (const Case& c : cases) {
    Source("It.template", c.text);
    EXPECT_EQ(Pack(), std::vector<std::string>{std::string("It.template:") + c.problem}) << c.text;
  }
  Source("It.template", "");
  // The message comes from HourRule::OnLoaded, where it begins with "from:". The packer turns that
  // field name into the line where the field stands, here 2.
  Source("Hour.asset", "class: HourRule\nfrom: 30\n");
  EXPECT_EQ(Pack(), std::vector<std::string>{"Hour.asset:2: A day has no hour 30."}) << "its class says so";
  // All of a run are told, and what was packed before stays.
  Source("It.template", "Everything: {flag: 2, whole: x}");
  Source("Its.asset", "class: Rul");
  EXPECT_EQ(Pack().size(), 3u);
  // No run of this test has passed, so there must be no store at all yet.
  EXPECT_FALSE(std::filesystem::exists(folder + "/out/store"));
}

TEST_F(ContentTest, ClipsSuitTheFiguresThatPlayThem) {
  Source("Wave.clip",
         "tracks: [Arm rotation.z 0:0 1:90, Leg position.y 0:0 1:1, Arm Everything.m_Whole 0:0 1:1]\nevents: "
         "0.5 Wave\n");
  // Ends inside the children, so what a test appends belongs to the level of its indentation: two
  // spaces make a sibling of Arm, four a component on Arm, none a component on the root.
  const std::string figure = "Animation: {clips: Wave.clip}\nchildren:\n  Arm:\n";
  Source("One.template", figure);
  EXPECT_EQ(Pack(), (std::vector<std::string>{"Wave.clip: Arm has no value Everything.m_Whole to animate.",
                                              "Wave.clip: No figure that plays it has the object Leg.",
                                              "Wave.clip: No figure that plays it has the operation Wave."}));
  // Each line needs to suit one of them only.
  Source("Two.template", figure + "  Leg:\nEverything:\n");
  // Two has the Leg and, on its root, the operation Wave; Three has the value on Arm. No figure
  // has all of it, and One still has none, yet nothing is reported.
  Source("Three.template", figure + "    Everything:\n");
  EXPECT_EQ(Pack(), std::vector<std::string>());
}
