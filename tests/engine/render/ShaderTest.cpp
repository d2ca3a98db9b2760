// Shader texts and materials.
#include "engine/render/BuiltInShaders.h"
#include "engine/render/ShaderSource.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;

namespace {

// Shares the camera, the squares and the caught log of RenderTest. Most tests read a shader from
// text, hold the result in a local while a square asks for that shader by name, run frames and
// then look at the pixel at 32, 32.
class ShaderTest : public RenderTest {};

// Each pass is built twice, once with no keyword and once with all keywords of its source
// together. Other mixtures of keywords are not tried.
TEST_F(ShaderTest, AllThatAreBuiltInCompile) {
  for (const BuiltInShader& file : BuiltInShaders())
    for (const ShaderSource& source : ReadShaderText(file.text, file.name)) {
      Ref<Shader> shader = Shader::Find(source.names[0]);
      // An ASSERT, because the loop below goes through this reference.
      ASSERT_TRUE(shader) << source.names[0];
      for (int pass = 0; pass < shader->PassCount(); ++pass) {
        EXPECT_TRUE(shader->Program(pass, {})) << source.names[0];
        EXPECT_TRUE(shader->Program(pass, source.keywords)) << source.names[0];
      }
    }
  // A program may be built and still have something logged about it, so the log has to be empty
  // too.
  EXPECT_EQ(Logged(), "");
}

TEST_F(ShaderTest, SaysWhereATextIsWrong) {
  struct {
    const char *text, *message;
  } cases[] = {
      {"blend alpha\n", "x.shader:1: a file begins with \"shader\" and a name"},
      {"shader A\nblend soft\n", "x.shader:2: \"soft\" is unknown here"},
      {"shader A\n\n_Color colour 1\n",
       "x.shader:3: a property is a float, vector, color, matrix, texture or vectors"},
      {"shader A\nlike Nothing\n", "x.shader:2: there is no shader \"Nothing\""},
      {"shader A\n  result = vec4(1);\n",
       "x.shader:2: code outside of \"vertex:\", \"fragment:\" and \"functions:\""},
      {"shader A\nstencil 1\n", "x.shader:2: something is missing after \"1\""},
  };
  for (auto& c : cases) {
    try {
      Shader::Read(c.text, "x.shader");
      // Reached only if Read accepts the text, which is a failure here.
      ADD_FAILURE() << c.text;
    } catch (const std::runtime_error& e) {
      EXPECT_EQ(std::string(e.what()), c.message);
    }
  }
}

// Read accepts this text, since the mistake is in the code and not in the shader's own syntax. It
// comes out in the log instead, and the square leaves the picture black.
TEST_F(ShaderTest, CodeThatDoesNotCompileIsSaidOnceAndNotDrawn) {
  auto shaders = Shader::Read("shader Broken\nfragment:\n  result = nonsense;\n", "broken.shader");
  NewCamera();
  NewSquare({1, 0, 0}, {}, 32, "Broken");
  Frames(3);
  EXPECT_EQ(At(32, 32), kBlack);
  std::string log = Logged();
  EXPECT_NE(log.find("broken.shader"), std::string::npos);
  EXPECT_NE(log.find(":3("), std::string::npos) << log;  // the line of the file
  // The first and the last place of the word are the same, so three frames did not repeat the
  // message.
  EXPECT_EQ(log.find("nonsense"), log.rfind("nonsense"));
}

TEST_F(ShaderTest, WhatIsNotDrawnForLongLooksTheSameAfterwards) {
  NewCamera();
  auto square = NewSquare({1, 0, 0}, {}, 32);
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
  square->SetEnabled(false);
  Frames(700);  // OpenGL's memory for shaders is given back
  // Black in between proves that the square was really gone, so the red below was drawn anew.
  EXPECT_EQ(At(32, 32), kBlack);
  square->SetEnabled(true);
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
}

// Each step adds a value one level higher and leaves the lower ones set: blue from the shader's
// default, green from the value for all, red from the material, white from the block. A level that
// did not win would show the colour of the step before.
TEST_F(ShaderTest, ADrawsValueStandsAboveTheMaterialsAndThatAboveTheOneForAll) {
  auto shaders =
      Shader::Read("shader Tinted\n_Tint color 0 0 1 1\nfragment:\n  result = _Tint;\n", "tinted.shader");
  NewCamera();
  auto square = NewSquare({}, {}, 32, "Tinted");
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlue);
  GlobalProperties().SetColor("_Tint", {0, 1, 0});
  Frames(1);
  EXPECT_EQ(At(32, 32), kGreen);
  square->SharedMaterial()->SetColor("_Tint", {1, 0, 0});
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
  PropertyBlock block;
  block.SetColor("_Tint", {1, 1, 1});
  square->SetPropertyBlock(block);
  block.SetColor("_Tint", {0, 0, 0});  // the renderer has its own copy
  Frames(1);
  EXPECT_EQ(At(32, 32), kWhite);
  // The values for all belong to no object of this test, so it clears them itself. A failed EXPECT
  // does not end a test, so this is reached even after a wrong colour.
  GlobalProperties().Clear();
}

// Without GLOW the second assignment is not compiled and red stays; with it green overwrites red.
// The keyword is set after a first frame, so the change must reach a material that was already
// drawn.
TEST_F(ShaderTest, KeywordsChooseAmongVariants) {
  auto shaders = Shader::Read(
      "shader Switched\nkeywords GLOW\nfragment:\n  result = vec4(1, 0, 0, 1);\n"
      "  #ifdef GLOW\n  result = vec4(0, 1, 0, 1);\n  #endif\n",
      "switched.shader");
  NewCamera();
  auto square = NewSquare({}, {}, 32, "Switched");
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
  square->OwnMaterial().SetKeyword("GLOW", true);
  Frames(1);
  EXPECT_EQ(At(32, 32), kGreen);
}

// OwnMaterial gives the renderer a copy that takes the shared one's place, so a->SharedMaterial()
// returns the copy from then on. The copy keeps the name, while b still sees the untouched white.
TEST_F(ShaderTest, AnOwnMaterialLeavesTheSharedOneAlone) {
  auto shared = MakeAsset<Material>("Mirel/Transparent Color");
  shared->SetName("paint");
  auto a = NewSquare({}, {}, 1), b = NewSquare({}, {}, 1);
  a->SetSharedMaterial(shared);
  b->SetSharedMaterial(shared);
  a->OwnMaterial().SetMainColor({1, 0, 0});
  // Must pass without an exception, which would end the test.
  a->OwnMaterial().SetFloat("_NoSuchThing", 1);
  EXPECT_EQ(b->SharedMaterial()->MainColor(), Color::White());
  EXPECT_EQ(a->SharedMaterial()->MainColor(), Color(1, 0, 0));
  EXPECT_EQ(a->SharedMaterial()->Name(), "paint");
  EXPECT_FALSE(a->SharedMaterial() == shared);
}

TEST_F(ShaderTest, StateMayComeFromProperties) {
  NewCamera();
  auto square = NewSquare({1, 0, 0}, {}, 32, "Flat Solid");
  square->Owner().SetEulerAngles({0, 180, 0});
  Frames(1);
  EXPECT_EQ(At(32, 32), kBlack);  // seen from behind
  // The square stays turned by 180 degrees, so only the cull mode read from this property can make
  // it appear.
  square->SharedMaterial()->SetFloat("_CullMode", 1);
  Frames(1);
  EXPECT_EQ(At(32, 32), kRed);
}

}  // namespace
