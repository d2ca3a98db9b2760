/*
 * Exports two meshes in turn through one shared vertex counter and looks for pieces of the
 * returned text, then expects an empty string for a null mesh.
 */
#include <gtest/gtest.h>

#include "modules/Hushwick/spare/ObjExporter.h"

using namespace engine;

TEST(ObjExporterTest, CountsOnFromMeshToMesh) {
  auto mesh = [](std::vector<Vector3> positions) {
    Ref<Mesh> made = MakeAsset<Mesh>();
    made->positions = std::move(positions);
    made->triangles = {{0, 1, 2}};
    return made;
  };
  Ref<Mesh> first = mesh({{1, 2, 0}, {0, 0, 0}, {0, 1, 0}, {1, 1, 0}}), second = mesh({{}, {}, {}});
  first->colors = {{255, 0, 0, 255}, {0, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
  int before = 0;
  std::string text = Hushwick::ObjExporter::NewMeshToString(first.Get(), before);
  EXPECT_EQ(text.rfind("g default\nv -1 2 1\n", 0), 0u) << text;
  EXPECT_NE(text.find("vn -1 0 0\n"), text.npos) << text;
  EXPECT_NE(text.find("f 1/1/1 2/2/2 3/3/3\n"), text.npos) << text;
  // The first mesh had four vertices, so its triangle 0,1,2 began at 1 and this one begins at 5.
  // Three more vertices bring the counter to 7.
  text = Hushwick::ObjExporter::NewMeshToString(second.Get(), before);
  EXPECT_NE(text.find("f 5/5/5 6/6/6 7/7/7\n"), text.npos) << text;
  EXPECT_EQ(before, 7);
  EXPECT_EQ(Hushwick::ObjExporter::NewMeshToString(nullptr, before), "");
}
