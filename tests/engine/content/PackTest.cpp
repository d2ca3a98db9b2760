// Packed files in play: what can be loaded when, and what is left afterwards.
#include "engine/content/PackFile.h"
#include "tests/engine/content/ContentTest.h"
#include "tools/author/PackWriter.h"
#include "tools/author/WholeFile.h"

TEST_F(ContentTest, TheStoreGivesWhatSuitsTheType) {
  // A bundle.yaml makes a bundle of its folder, but what lies under Resources goes into the store
  // all the same. The word Resources is then left out of the path: Hushwick/Info.
  Source("Hushwick/bundle.yaml", "");
  Source("Hushwick/Resources/Info.asset", "class: HourRule\nfrom: 3\n");
  Source("Ghost.template", "Everything: {text: boo}\n");
  Source("Ghost.txt", "a ghost");
  PackAndOpen();
  EXPECT_EQ(Resources::Load<Rule>("Hushwick/Info").As<HourRule>()->from, 3) << "not in the bundle";
  // The asset exists but is an HourRule, so asking for another type gives nothing. Asking for the
  // base type Rule, as above, finds it.
  EXPECT_FALSE(Resources::Load<AllRules>("Hushwick/Info"));
  EXPECT_FALSE(Resources::Load<Rule>("Hushwick/Nothing"));
  // Two files share the name Ghost, and the type that is asked for decides between the template
  // and the text.
  EXPECT_EQ(Resources::Load<Everything>("Ghost")->text, "boo");
  EXPECT_EQ(Resources::Load<TextAsset>("Ghost")->Text(), "a ghost");
  EXPECT_EQ(Resources::Load<SceneObject>("Ghost"), &Resources::Load<Everything>("Ghost")->Owner())
      << "loaded once";
  auto copy = Instantiate(Resources::Load<Everything>("Ghost"));
  EXPECT_EQ(copy->text, "boo");
  EXPECT_EQ(Logged(), "");

  auto request = Resources::LoadAsync<Everything>("Ghost"),
       failing = Resources::LoadAsync<Everything>("Lost");
  // Even for an asset that is already loaded, the request isn't done until a frame has passed. One
  // that fails is done too, with no asset.
  EXPECT_TRUE(request->KeepWaiting());
  Frames(1);
  EXPECT_FALSE(request->KeepWaiting() || failing->KeepWaiting());
  EXPECT_EQ(request->As<Everything>(), Resources::Load<Everything>("Ghost"));
  EXPECT_FALSE(failing->asset);
}

TEST_F(ContentTest, BundlesLetGoOfWhatNobodyUses) {
  Source("Toy/bundle.yaml", "");
  Source("Toy/Scenes/Room.scene", "objects: {Lamp: {Everything: {words: ../Words.txt}}}\n");
  Source("Toy/Words.txt", "hello");
  Source("Toy/Ball.template", "Everything: {text: ball}\n");
  // These two refer to each other.
  Source("Toy/Rules.asset", "class: AllRules\ntemplate: User.template\n");
  Source("Toy/User.template", "RuleUser: {rules: Rules.asset}\nEverything:\n");
  struct RuleUser : Component {
    void Fields(FieldVisitor& f) override { f("m_Rules", rules); }
    Ref<AllRules> rules;
  };
  // Has to come before packing, because User.template names the type.
  Types::Add<RuleUser>("Test.RuleUser");
  PackAndOpen();
  // One folder gives two bundles, with its scenes apart from the rest. They are opened anew on
  // each visit, and opening is given two frames to finish.
  auto openAll = [&] {
    std::vector<std::shared_ptr<Bundle>> bundles;
    for (const char* name : {"toy-resources", "toy-scenes"}) {
      auto opening = Bundle::OpenAsync(folder + "/out/" + name);
      Frames(2);
      EXPECT_TRUE(opening->done && opening->bundle) << opening->error;
      bundles.push_back(opening->bundle);
    }
    return bundles;
  };
  EXPECT_FALSE(Scenes::CanLoad("Room"));
  // Set at the end of the first visit, which may leave things behind that are made once and stay.
  // The later visits must come back to exactly this count.
  int before = 0;
  for (int visit = 1; visit <= 3; ++visit) {
    auto bundles = openAll();
    EXPECT_EQ(bundles[1]->ScenePaths(), std::vector<std::string>{"Assets/Content/Toy/Scenes/Room.scene"});
    for (const char* path : {"Room", "Content/Toy/Scenes/Room", "Assets/Content/Toy/Scenes/Room.scene"})
      EXPECT_TRUE(Scenes::CanLoad(path)) << path;
    auto load = Scenes::LoadAsync("Room", LoadMode::kSingle);
    Frames(3);
    ASSERT_TRUE(load->Done());
    EXPECT_EQ(load->scene->path, "Assets/Content/Toy/Scenes/Room.scene");
    Ref<Everything> ball = bundles[0]->Load<Everything>("Assets/Content/Toy/Ball.template");
    EXPECT_TRUE(bundles[0]->Load<AllRules>("Toy/Rules"));
    // Unload(false) closes the bundle and refuses further loads from it, but what was already
    // loaded lives on while it is in use.
    bundles[0]->Unload(false);
    bundles[1]->Unload(false);
    Frames(3);
    EXPECT_EQ(Bundle::OpenCount(), 0);
    EXPECT_FALSE(Scenes::CanLoad("Room"));
    EXPECT_EQ(bundles[0]->Load<Everything>("Toy/Ball"), nullptr);
    ASSERT_TRUE(ball) << "in use";
    EXPECT_EQ(World::Find("Lamp")->Get<Everything>()->words->Text(), "hello") << "in use";
    // The last uses have to go before ReleaseUnused is called: the test's own reference here, and
    // the text through the Lamp that holds it.
    ball = nullptr;
    Scenes::Load("Empty");
    Destroy(World::Find("Lamp"));
    auto release = Resources::ReleaseUnused();
    Frames(5);
    EXPECT_FALSE(release->KeepWaiting());
    if (visit == 1) before = LiveObjectCount();
    EXPECT_EQ(LiveObjectCount(), before) << "visit " << visit;
  }
  auto bundles = openAll();
  Ref<Everything> ball = bundles[0]->Load<Everything>("Toy/Ball");
  // Unload(true) destroys what came from the bundle even though ball still refers to it, and the
  // reference then reads as empty.
  bundles[0]->Unload(true);
  EXPECT_FALSE(ball);
}

TEST_F(ContentTest, DamagedFilesAreRefused) {
  Source("Ghost.template", "Everything: {text: boo, names: [a, b, c]}\n");
  Source("Words.txt", std::string(5000, 'x'));
  ASSERT_TRUE(Pack().empty());
  // The intact bytes are kept in memory, since each try below writes over the file itself.
  std::string path = folder + "/out/store", good = author::ReadWholeFile(path);
  auto opens = [&](const std::string& bytes) {
    std::ofstream(path, std::ios::binary) << bytes;
    std::shared_ptr<Bundle> bundle = Bundle::Open(path);
    return bundle != nullptr;
  };
  EXPECT_TRUE(opens(good));
  EXPECT_EQ(Logged(), "");
  // Cuts the file at every seventh length, beginning with an empty one.
  for (size_t size = 0; size < good.size(); size += 7) EXPECT_FALSE(opens(good.substr(0, size))) << size;
  for (size_t i = 0; i < good.size(); ++i) {
    std::string bad = good;
    // Changes one bit in each byte in turn, the header included, so there must be no byte whose
    // damage goes unnoticed.
    bad[i] = static_cast<char>(bad[i] ^ 0x10);
    EXPECT_FALSE(opens(bad)) << "byte " << i;
  }
  std::filesystem::remove(path);
  EXPECT_FALSE(Resources::Open(path));
}

TEST_F(ContentTest, ForgedNumbersAndChainsAreLeftOut) {
  // What is stored and what must arrive. 4 and 12 are made of named bits, while 5 contains the bit
  // 1, which has no name. -1, 400 and 5000000 don't fit into the enum's single byte. These four
  // arrive as 0 and aren't cut down to some other mood.
  const std::pair<const char*, int> moods[] = {{"4", 4},  {"12", 12}, {"5", 0},
                                               {"-1", 0}, {"400", 0}, {"5000000", 0}};
  for (const auto& [stored, mood] : moods)
    Source(std::string("Mood") + stored + ".template", std::string("Everything: {mood: ") + stored + "}\n");
  constexpr int kLong = 1200;  // each needs the next
  // Rule0 needs Rule1, and so on up to Rule1199, which needs nothing. Loading the first one
  // therefore asks for the whole chain.
  for (int i = 0; i < kLong; ++i)
    Source("Rule" + std::to_string(i) + ".asset",
           "class: AllRules\n" + (i + 1 < kLong ? "friend: Rule" + std::to_string(i + 1) + ".asset\n" : ""));
  // The packer refuses all this. What it was about to write is what a forger would give us.
  EXPECT_EQ(Pack().size(), 5u);
  // After a refusal the files that were being written are still in this folder, and the store
  // among them can be opened like any other.
  ASSERT_TRUE(Resources::Open(folder + "/out-cache/new/store"));
  for (const auto& [stored, mood] : moods)
    EXPECT_EQ(static_cast<int>(Resources::Load<Everything>(std::string("Mood") + stored)->mood), mood)
        << stored;
  // The first rule loads although its chain is too long; the log tells that it was cut short.
  EXPECT_TRUE(Resources::Load<AllRules>("Rule0"));
  EXPECT_NE(Logged().find("too many assets need each other"), std::string::npos);
}

// A hash can be made for any bytes: whatever they are, they do no harm.
TEST_F(ContentTest, ForgedFilesDoNoHarm) {
  Source("Dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='2' height='2'/>");
  Source("Rules.asset", "class: AllRules\nrules: [{class: HourRule, from: 20}]\n");
  // Has lists, nested lists, a reference to an object, one to a picture and a child, so that
  // changed bytes fall on many kinds of stored data.
  Source("Ghost.template", R"(
tag: Player
Everything: {names: [a, b], path: [[1, 2], [3, 4]], steps: [{name: a}], other: Arm, sprite: Dot.svg, tint: "#fff"}
children: {Arm: {position: [1, 2], Everything: }}
)");
  Source("Room.scene", "objects: {Ghost: {base: Ghost.template}}\n");
  ASSERT_TRUE(Pack().empty());
  std::string path = folder + "/out/store", good = author::ReadWholeFile(path);
  // The hash is taken from the size field to the end of the file. Bytes before that aren't covered
  // by it and aren't changed here.
  constexpr size_t kHashed = offsetof(PackFile::Header, size);
  for (size_t i = kHashed; i < good.size(); i += 3) {
    std::string bad = good;
    // At odd places all bits of the byte are flipped, at even ones a single bit that depends on
    // the place: for i = 10 it is 1 << 2, which is 4.
    bad[i] = static_cast<char>(bad[i] ^ (i % 2 ? 0xff : 1 << i % 8));
    Hash128 hash = author::HashOf(std::string_view(bad).substr(kHashed));
    // With a hash that matches the changed bytes, the file gets past that check, and the damage
    // reaches the code that reads the contents.
    std::memcpy(bad.data() + offsetof(PackFile::Header, hash), &hash, sizeof(hash));
    author::WriteWholeFile(path, bad);
    // Being refused is a good outcome. Otherwise everything is loaded and played for a few frames
    // with no expectation about the result: the test passes if the program survives.
    if (!Resources::Open(path)) continue;
    for (const char* name : {"Ghost", "Rules", "Dot"}) Resources::Load<Object>(name);
    if (auto sprite = Resources::Load<Sprite>("Dot"); sprite && sprite->texture) sprite->texture->Pixels();
    Scenes::Load("Room");
    Frames(3);
    // Both are reset before the next round writes over the file, so that nothing loaded from one
    // forgery is still there for the next.
    Resources::Reset();
    World::Reset();
  }
}
