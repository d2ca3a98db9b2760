// Assets are loaded by their guid, wherever they lie.
#include <unistd.h>

#include <filesystem>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/device/Application.h"
#include "engine/render/Sprite.h"
#include "framework/delivery/assets/ResourceMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/delivery/bundles/AssetBundleReference.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelCore;
using Prefs = HostedAssetBundlePrefs_Generated;

// An empty reference is passed on as a null pointer, which the loader answers with an error of its
// own.
template <class T>
static ResourceReferenceLoader::Request Load(const Ref<ResourceReference>& reference) {
  return ResourceReferenceLoader::Load<T>(reference ? reference.Get() : nullptr);
}

TEST_F(WorldTest, LoadsByReference) {
  Types::AddFolders();
  std::string folder =
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  // The process id keeps test programs that run at the same time out of each other's folders.
  std::string data = std::filesystem::temp_directory_path() / ("references-" + std::to_string(getpid()));
  Application::SetFolders(data, folder);
  ASSERT_TRUE(Resources::Open(folder + "/store"));
  Ref<ResourceReference> picture = ResourceMap::GetResourceReference("Assets/Content/Hushwick/Friend.png");
  Ref<ResourceReference> prefs =
      ResourceMap::GetResourceReference("Assets/Content/HostedAssetBundlePrefs_Generated.asset");

  // The immediate load doesn't open a bundle by itself. It has to come before the asynchronous
  // one, which does.
  EXPECT_EQ(Load<Sprite>(picture)->Error(),
            "Could not load asset from asset bundle: asset bundle not loaded: hushwick-resources");
  auto later = ResourceReferenceLoader::LoadAsync<Sprite>(picture.Get());
  EXPECT_FALSE(later->IsDone());
  // At most 100 frames, so a load that never ends fails the test instead of hanging it.
  for (int i = 0; i < 100 && !later->IsDone(); ++i) Frames(1);
  ASSERT_TRUE(later->Asset<Sprite>()) << later->Error();
  Frames(3);
  EXPECT_EQ(Bundle::OpenCount(), 0) << "the bundle was opened for this alone";
  EXPECT_TRUE(later->Asset<Sprite>()->texture) << "which can still be used";
  {
    // The request keeps the bundle loaded until the end of this block, so the immediate load that
    // failed above now succeeds.
    AssetBundleLoaderRequest bundle("hushwick-resources");
    for (int i = 0; i < 100 && !bundle.IsDone(); ++i) Frames(1);
    EXPECT_TRUE(Load<Sprite>(picture)->Asset<Sprite>());
  }
  // One reference, asked for as two types: the wrong type gives an error, not an asset of another
  // kind.
  EXPECT_TRUE(Load<Prefs>(prefs)->Asset<Prefs>());
  EXPECT_NE(Load<Sprite>(prefs)->Error(), "") << "it is no picture";
  // Nothing follows the colon because there is no guid to name; "0123" below is a guid that leads
  // nowhere.
  EXPECT_EQ(Load<Sprite>({})->Error(), "Invalid resource reference: ");
  EXPECT_EQ(Load<Sprite>(MakeAsset<ResourceReference>("0123"))->Error(),
            "The referenced asset is not in an asset bundle or resources folder.");
  // Lets the frames pass in which the bundle is given up, before the store is closed.
  Frames(3);
  Resources::Reset();
  std::filesystem::remove_all(data);
}
