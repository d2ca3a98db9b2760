// Materials and shaders as content has them.
#include <filesystem>
#include <fstream>

#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "tests/engine/render/RenderTest.h"
#include "tools/author/Packer.h"

using namespace engine;

namespace {

// Packs small source files in a temporary folder and looks at what comes out: a material drawn on
// the screen, or the list of problems. Write() fills "in", and Pack() turns it into "out" and
// returns the problems, none if all went well. Only then can Resources open the store and load
// from it. The process id in the folder's name keeps test programs that run at the same time
// apart.
class RenderContentTest : public RenderTest {
 protected:
  void SetUp() override {
    RenderTest::SetUp();
    Types::AddFolders();
    folder = std::filesystem::temp_directory_path() / ("render-content-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "in");
  }
  void TearDown() override {
    // Resources lets go of the opened store before its folder is deleted.
    Resources::Reset();
    std::filesystem::remove_all(folder);
    RenderTest::TearDown();
  }
  void Write(const char* name, const std::string& text) { std::ofstream(folder / "in" / name) << text; }
  std::vector<std::string> Pack() { return author::PackContent(folder / "in", folder / "out"); }
  std::filesystem::path folder;
};

TEST_F(RenderContentTest, MaterialsNameAShaderAndItsProperties) {
  Write("Paint.shader",
        "# Two colours.\nshader Game/Paint\n_Low color 0 0 0 1\n_High color 1 1 1 1\n_Map texture black\n"
        "fragment:\n  result = _High + texture(_Map, uv);\n");
  Write("Dot.svg",
        "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'><rect width='8' height='8' "
        "fill='#00f'/></svg>");
  Write("Paint.mat",
        "shader: Game/Paint\nrenderQueue: 2100\nproperties: {_High: [1, 0, 0, 1], _Map: Dot.svg}\n");
  ASSERT_EQ(Pack(), std::vector<std::string>());
  ASSERT_TRUE(Resources::Open(folder / "out" / "store"));
  auto material = Resources::Load<Material>("Paint");
  ASSERT_TRUE(material);
  EXPECT_EQ(material->RenderQueue(), 2100);
  EXPECT_EQ(material->Properties().Entries().size(), 2u);  // what wasn't written isn't set
  NewCamera();
  NewSquare({}, {}, 32)->SetSharedMaterial(material);
  Frames(1);
  // _High is red and the picture from Dot.svg is blue; the shader adds them, which gives magenta.
  EXPECT_EQ(At(32, 32), Color32(255, 0, 255));
  EXPECT_EQ(Logged(), "");
}

TEST_F(RenderContentTest, ThePackerKnowsWhatShadersHave) {
  Write("A.mat", "shader: Flat\nproperties: {_Colour: [1, 0, 0, 1]}\n");
  Write("B.shader", "shader B\nblend softly\n");
  std::vector<std::string> problems = Pack();
  // One bad file doesn't stop the packer: both problems come back from a single run.
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_EQ(problems[0].find("A.mat:2: "), 0u) << problems[0];
  EXPECT_NE(problems[0].find("_Colour"), std::string::npos) << problems[0];
  EXPECT_NE(problems[1].find("B.shader:2: \"softly\" is unknown here"), std::string::npos) << problems[1];
}

}  // namespace
