/*
 * Gives the content tests types to fill and a fixture that takes written sources through the
 * packer into the loader. Source writes below folder/in, Pack turns that into folder/out, and
 * PackAndOpen then opens the store there, from which Resources loads. SetUp registers the types
 * first, since sources refer to them by name. The types show their members through Fields, and
 * some of them record in plain members what was called and when, so that a test can check the
 * order as well as the values.
 */
#pragma once
// Writes sources into a folder of its own, packs them, and opens what comes out.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/AuthoredEvent.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/author/Packer.h"

using namespace engine;

// The values are single bits, so several moods can be held at once: scared and bold is 4 + 8 = 12.
// The bits 1 and 2 have no name.
enum class Mood : uint8_t { kCalm, kScared = 4, kBold = 8 };

// Has a field of each kind.
struct Everything : Component {
  struct Step {
    std::string name;
    float seconds = 1;
    void Fields(FieldVisitor& f) { f("m_Name", name), f("m_Seconds", seconds); }
  };
  // The names given here are the ones that sources use, with or without m_. A member that isn't
  // listed, such as waves or loadedWith, can't be written by an author.
  void Fields(FieldVisitor& f) override {
    f("m_Flag", flag), f("m_Small", small), f("m_Whole", whole), f("m_Large", large), f("m_Mask", mask);
    f("m_Share", share), f("m_Exact", exact), f("m_Text", text), f("m_Mood", mood);
    f("m_Flat", flat), f("m_Place", place), f("m_Four", four), f("m_Turn", turn), f("m_Color", color);
    f("m_Tint", tint), f("m_Area", area), f("m_Names", names), f("m_Path", path), f("m_Step", step),
        f("m_Steps", steps);
    f("m_Object", object), f("m_Other", other), f("m_Others", others), f("m_Sprite", sprite),
        f("m_Texture", texture);
    f("m_Words", words), f("m_WordsGuid", wordsGuid), f("m_OnWave", onWave);
    f.Operation("Wave", this, &Everything::Wave);
  }
  // Defaults for whatever an author leaves out. They differ from the initial values below, so a
  // test can tell that this was called; a value that is written replaces them.
  void OnReset() override {
    share = 0.5f;
    whole = 7;
  }
  void OnLoaded() override { loadedWith = text; }
  void Wave(int count) { waves += count; }

  bool flag = false;
  int8_t small = 0;
  int32_t whole = 0;
  uint64_t large = 0;
  uint32_t mask = 0;
  float share = 0;
  double exact = 0;
  std::string text, loadedWith;
  Mood mood = Mood::kCalm;
  Vector2 flat;
  Vector3 place;
  Vector4 four;
  Quaternion turn;
  Color color;
  Color32 tint;
  Rect area;
  std::vector<std::string> names;
  std::vector<Vector2> path;
  Step step;
  std::vector<Step> steps;
  Ref<SceneObject> object;
  Ref<Everything> other;
  std::vector<Ref<Everything>> others;
  Ref<Sprite> sprite;
  Ref<Texture> texture;
  Ref<TextAsset> words;
  std::string wordsGuid;
  AuthoredEvent<int> onWave;
  int waves = 0;
};

struct Rule : Asset {
  virtual bool Holds() const = 0;
};
struct HourRule : Rule {
  void Fields(FieldVisitor& f) override { f("m_From", from); }
  // The message starts with the name of the field, from which the packer finds the line to report.
  void OnLoaded() override {
    if (from > 23) Log::Error("from: A day has no hour " + std::to_string(from) + ".");
  }
  bool Holds() const override { return from < 12; }
  int from = 0;
};
struct AllRules : Rule {
  void Fields(FieldVisitor& f) override {
    // The second name differs from its member: what authors write as friend arrives in partner.
    f("m_Rules", rules), f("m_Friend", partner), f("m_Template", copied);
  }
  // An empty list holds. A rule in the list may be another AllRules, which then asks its own rules
  // in turn.
  bool Holds() const override {
    return std::all_of(rules.begin(), rules.end(), [](const Ref<Rule>& rule) { return rule->Holds(); });
  }
  std::vector<Ref<Rule>> rules;
  Ref<AllRules> partner;
  Ref<Everything> copied;
};

class ContentTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    Types::AddFolders();
    Types::Add<Everything>("Test.Everything");
    Types::Add<HourRule>("Test.HourRule");
    Types::Add<AllRules>("Test.AllRules");
    // The process id keeps test programs that run at the same time out of each other's folders. An
    // earlier one may have had the same id, so the folder is emptied first.
    folder = testing::TempDir() + "content-" + std::to_string(getpid());
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "/in");
  }
  void TearDown() override {
    // Comes before the folder is removed, since the store that Resources opened lies in it.
    Resources::Reset();
    WorldTest::TearDown();
    std::filesystem::remove_all(folder);
  }
  // Writing to a path a second time replaces the file, which is how tests change a source between
  // two runs of Pack.
  void Source(const std::string& path, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(folder + "/in/" + path).parent_path());
    std::ofstream(folder + "/in/" + path) << text;
  }
  // Returns the problems found, one string for each; an empty list means that the content was
  // packed.
  std::vector<std::string> Pack() { return author::PackContent(folder + "/in", folder + "/out"); }
  void PackAndOpen() {
    // A failed ASSERT leaves only this method, and the test that called it goes on.
    ASSERT_EQ(Pack(), std::vector<std::string>());
    ASSERT_TRUE(Resources::Open(folder + "/out/store"));
  }
  std::string folder;
};
