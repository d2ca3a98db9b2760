// Every asset and template of the packed content can be loaded, and nothing complains.
#include <filesystem>

#include "app/types/Types.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

// Opens the packed content beside the running binary and loads each asset of each bundle in it.
// The types are registered first, as assets are made from them. The log is checked after each
// load, so a complaint is reported with its path, and the final count keeps a nearly empty folder
// from passing.
TEST_F(WorldTest, AllContentLoads) {
  AddAllTypes();
  auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  ASSERT_TRUE(Resources::Open(folder / "store"));
  int loaded = 0;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    std::shared_ptr<Bundle> bundle = Bundle::Open(file.path());
    ASSERT_TRUE(bundle) << file.path();
    for (const std::string& path : bundle->AssetPaths()) {
      EXPECT_TRUE(bundle->LoadAs(path, TypeOf<Object>())) << path;
      EXPECT_EQ(Logged(), "") << path;
      ++loaded;
    }
  }
  EXPECT_GT(loaded, 300);
  Resources::Reset();
}
