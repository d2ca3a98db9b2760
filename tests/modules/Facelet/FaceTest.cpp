// The face maker as a child plays it.
#include "engine/render/Texture.h"
#include "tests/modules/ToyTest.h"

struct FaceMaker : ToyTest {
  // Its buttons come with the doll from the fourth visit on.
  FaceMaker() : ToyTest("Facelet") { play.Prefer("\"facelet_launchCount\": 3"); }
};

TEST_F(FaceMaker, ThreeFriendsAreShownAndItGoesOnByItself) {
  // The same visit is played on the day before Christmas Eve and on the day itself. Only the
  // second group of friends depends on the date.
  for (bool christmas : {false, true}) {
    Visit("wait 2\ndump friends.txt\ntap HiddenButton\ndump others.txt\nwait 9\ndump doll.txt\n",
          christmas ? "--set clock=2026-12-24T12:00:00" : "--set clock=2026-12-23T12:00:00");
    // The sum counts the stamps of three dolls. This first group is the same on both days.
    EXPECT_EQ(Count("friends.txt", "FaceStampPaint"), 4 + 3 + 4);
    EXPECT_EQ(Count("others.txt", "FaceStampPaint"), christmas ? 3 + 4 + 4 : 4 + 3 + 4);
    // At Christmas Mouth_12 is gone from the second group and Nose_7 is there instead, so a wrong
    // choice shows even if the number of stamps were right.
    EXPECT_EQ(Count("others.txt", "Mouth_12 at"), christmas ? 0 : 1);
    EXPECT_EQ(Count("others.txt", "Nose_7 at"), christmas ? 1 : 0);
    // Nobody touches anything in the last nine seconds: the doll has to come by itself.
    EXPECT_EQ(Count("doll.txt", "UserInteraction"), 1);
  }
}

// No two alike, whole behind the menu's mask, and dressed anew by a touch on the stamp beside them.
TEST_F(FaceMaker, ThreeFriendsActInTheMenu) {
  std::string log = play.Run(
      "expect 12 selected icon Facelet\nwait 1.5\ndump friends.txt\ntap 0.68,0.36\nwait 0.5\n"
      "dump others.txt\nwait 20",
      "--set link=vornalet://open?navigateto=menu/facelet");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  for (const char* dump : {"friends.txt", "others.txt"}) {
    EXPECT_EQ(Count(dump, "FaceStampPaint"), 3 * 4);
    // Each mouth is found exactly once, so the three friends differ, before the touch and after
    // it.
    for (const char* mouth : {"Mouth_1 at", "Mouth_5 at", "Mouth_8 at"}) EXPECT_EQ(Count(dump, mouth), 1);
  }
  const std::string others = play.ReadFile("others.txt");
  // The order in the dump shows who wears what: Mouth_1 is listed before the second rig.
  EXPECT_LT(others.find("Mouth_1 at"), others.find("friends_rig_low_2"));
  // The menu's mask has to take in the stamps as well, so none may be left on the layer Default.
  EXPECT_EQ(Count("friends.txt", "layer Default: FaceStampPaint"), 0);
}

TEST_F(FaceMaker, AFaceIsMadeAndANewDollIsBlank) {
  // Builds the script that drags one part off the Faces shelf and lets it go at the given place.
  auto take = [](const std::string& what, const std::string& to) {
    return "press Faces/" + what + "\nmove " + to + " 0.4\nlift\nwait 0.3\n";
  };
  // Two eyes land left and right of the middle of the head, the third far outside it. Then
  // Button_Clear brings a new doll, which must have no stamps at all.
  Visit(
      "wait 2\ntap PlayButton\nexpect 12 HIDE = False\nwait 3\n"
      "tap 0.5,0.62\nwait 1.5\ntap FaceTab\nwait 1\n" +
      take("Eye_1", "0.46,0.72") + take("Eye_1", "0.54,0.72") + take("Eye_3", "0.05,0.9") +
      "dump face.txt\ntap Back\nwait 2\ntap Button_Clear\nwait 9.5\ndump blank.txt\ntap Home\nexpect 12 "
      "selected "
      "icon\n");
  EXPECT_EQ(Count("face.txt", "FaceStampPaint"), 4 + 2)
      << "the first face, and two eyes: what is let go beside the head is gone";
  EXPECT_EQ(Count("blank.txt", "FaceStampPaint"), 0);
}

TEST_F(FaceMaker, ATapBesideAThinArmFindsItAndEachPhotoIsPutAwayByATap) {
  const std::string photo = "tap Button_Photo\nwait 5\n";
  Visit(
      "wait 2\ntap PlayButton\nexpect 12 HIDE = False\nwait 3\n"
      "tap 0.2,0.39\nwait 1.5\ntap Back\nwait 3\nshot before.png\n" +
      photo + "shot first.png\ntap Frame\nwait 2\n" + photo +
      "shot second.png\ntap Frame\nwait 2\ntap Home\nexpect 12 selected icon\n");
  // One pixel of the wall stands for the whole picture: a photo on show darkens what is behind it.
  auto wall = [this](const std::string& shot) {
    return engine::Texture::FromBytes(play.ReadFile(shot))->Pixel(200, 650).r;
  };
  // The wall must lose more than three tenths of its red: from 200 it has to fall below 140. The
  // second shot shows that a photo can be taken again once the first is put away.
  for (const char* shot : {"first.png", "second.png"})
    EXPECT_LT(wall(shot), wall("before.png") * 0.7f) << shot;
}

TEST_F(FaceMaker, OneStrokePaintsAHeadToItsCrownAndNoFingerLeavesTheDollStiff) {
  // The stroke runs past the crown, and the picture is taken with the finger still down. Back is
  // then pressed by a second finger while the first one rests, and the first is lifted only a
  // second later: the doll must come alive again after that.
  Visit(
      "wait 2\ntap PlayButton\nexpect 12 HIDE = False\nwait 3\ntap Head\nwait 2\n"
      "press 0.5,0.45\nmove 0.5,0.98 0.3\nshot head.png\n"
      "press 2 Back\nlift 2\nwait 1\nlift\nwait 5\ndump before.txt\nwait 0.8\ndump after.txt\n"
      "tap Home\nexpect 12 selected icon\n",
      "--set seed=1");
  const engine::Ref<engine::Texture> head = engine::Texture::FromBytes(play.ReadFile("head.png"));
  // Takes the height as a part of the picture, in the middle column, and calls a pixel orange when
  // it has more than twice as much red as blue.
  auto isOrange = [&](float y) {
    const engine::Color32 at =
        head->Pixel(head->Width() / 2, static_cast<int>(y * static_cast<float>(head->Height())));
    return at.r > 2 * at.b;
  };
  for (float y : {0.425f, 0.8f, 0.925f}) EXPECT_TRUE(isOrange(y)) << y;
  // Cuts out the hips and what is listed after them. If the text is the same 0.8 seconds later,
  // the doll stands still.
  auto hips = [this](const std::string& dump) {
    const std::string text = play.ReadFile(dump);
    return text.substr(text.find("Hips at"), 2000);
  };
  EXPECT_NE(hips("before.txt"), hips("after.txt"));
}
