#pragma once
// For tests that need what content says about jellies and things.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/content/Resources.h"
#include "engine/core/Type.h"

struct WithContent : testing::Test {
  WithContent() {
    engine::Types::AddFolders();
    const std::filesystem::path app = VORNALET;
    if (!engine::Resources::Open((app.parent_path().parent_path() / "content" / "store").string()))
      ADD_FAILURE() << "there is no content";
    std::string name = (std::filesystem::temp_directory_path() / "jiggum-XXXXXX").string();
    folder = mkdtemp(name.data());
  }
  ~WithContent() override { std::filesystem::remove_all(folder); }
  std::string folder;  // for files
};
