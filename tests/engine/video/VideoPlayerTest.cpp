// Videos by the frame clock: every picture in its time, ends, loops, jumps and sound.
#include <fstream>

#include "engine/render/Display.h"
#include "engine/scene/World.h"
#include "engine/video/VideoPlayer.h"
#include "tests/engine/audio/AudioTest.h"
#include "tests/engine/video/TestVideo.h"

using namespace engine;

namespace {

class VideoPlayerTest : public AudioTest {
 protected:
  // The video has 10 pictures a second, so a picture lasts 6 frames of a clock with 60.
  static constexpr int kFramesAPicture = 6;

  // The player is neither prepared nor playing yet. The listeners capture nothing, which works
  // because `events` is static; SetUp() has to empty it for every test.
  static Ref<VideoPlayer> Player(const TestVideo& video) {
    auto player = SceneObject::Create("Player")->Add<VideoPlayer>();
    player->SetClip(VideoClip::FromBytes(video.Bytes()));
    player->OnPrepared.Add([](VideoPlayer*) { events += "prepared "; });
    player->OnEnd.Add([](VideoPlayer*) { events += "end "; });
    return player;
  }
  void SetUp() override {
    AudioTest::SetUp();
    events.clear();
  }
  // Which frame is really seen.
  static int Seen(VideoPlayer& player, float x = 0.5f, float y = 0.5f) {
    const Texture& picture = *player.Picture();
    int grey = picture.Pixel(static_cast<int>(x * picture.Width()), static_cast<int>(y * picture.Height())).g;
    // Turns the pixel back into the frame's number. The file's greys from 16 to 235 are spread
    // over 0 to 255, so frame 15 with 166 is seen as about 175, and 175 * 219 / 255 / 10 rounds to
    // 15. Neighbours are more than 11 apart, which leaves room for rounding.
    return static_cast<int>(std::lround(grey * 219.0 / 255 / 10));
  }
  static inline std::string events;
};

TEST_F(VideoPlayerTest, ShowsEachPictureInItsTime) {
  auto player = Player({});
  player->Prepare();
  // Preparing takes until a later frame, and the event tells when it is done.
  EXPECT_FALSE(player->IsPrepared());
  Frames(2);
  EXPECT_EQ(events, "prepared ");
  EXPECT_EQ(player->Width(), 64);
  EXPECT_EQ(player->Height(), 32);
  EXPECT_NEAR(player->FrameCount(), 20, 1);
  EXPECT_EQ(player->FrameRate(), 10);
  EXPECT_EQ(player->AudioTracks(), 0);
  Frames(20);
  EXPECT_EQ(player->Frame(), 0) << "not before it plays";
  player->Play();
  for (int picture = 0; picture < 20; ++picture) {
    EXPECT_TRUE(player->IsPlaying());
    Frames(kFramesAPicture);
    // The last picture has no successor: once its time is over the player has stopped, which is
    // checked after the loop.
    if (picture == 19) break;
    EXPECT_EQ(player->Frame(), picture + 1);
    EXPECT_EQ(Seen(*player), picture + 1);
    EXPECT_EQ(Seen(*player, 0.5f, 0.9f), 0) << "the black part is at the top";
  }
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_EQ(events, "prepared end ");
  EXPECT_EQ(Seen(*player), 19) << "the last picture stays";
  // Playing again after the end starts from the first picture.
  player->Play();
  Frames(1);
  EXPECT_EQ(player->Frame(), 0);
}

// Pixels are drawn in blocks, which must not reach into the next row or behind the picture.
TEST_F(VideoPlayerTest, FilmsOfAnyWidthStayInTheirPicture) {
  constexpr Color32 kFree(1, 2, 3, 4);
  constexpr size_t kRoom = 64;
  for (const auto& [width, height] : {std::pair(49, 33), {50, 32}, {56, 32}, {63, 31}, {72, 32}, {1, 1}}) {
    const TestVideo video{.width = width, .height = height, .frames = 2};
    const auto film = VideoFile::Open(std::make_shared<const std::string>(video.Bytes()), {});
    // Frame 1 has the grey 26 in the file, which is seen as 10 * 255 / 219, about 12. Frame 0
    // would be as black as the upper quarter.
    film->Seek(1);
    ASSERT_TRUE(film->Next());
    VideoPicture picture;
    const auto size = static_cast<size_t>(width * height);
    // The vector starts 64 entries longer than the picture. Draw has to cut it to size, but the
    // storage stays, so pixels drawn too far would replace a kFree behind the end.
    picture.pixels.assign(size + kRoom, kFree);
    film->Draw(picture);
    ASSERT_EQ(picture.pixels.size(), size);
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        // The film's rows count from the top, those of the picture from the bottom. The black part
        // needn't end with a row: 49 x 33 / 4 is 404 pixels, 8 rows and 12 pixels more. With 1 x 1
        // it is empty.
        const bool isBlack = (height - 1 - y) * width + x < width * height / 4;
        ASSERT_NEAR(picture.pixels[static_cast<size_t>(y * width + x)].g, isBlack ? 0 : 12, 1)
            << width << "x" << height << " at " << x << ", " << y;
      }
    for (size_t i = size; i < size + kRoom; ++i)
      ASSERT_EQ(picture.pixels.data()[i], kFree) << width << "x" << height << ", behind it";
  }
}

TEST_F(VideoPlayerTest, LoopsJumpsAndStands) {
  auto player = Player({});
  player->SetLoop(true);
  // Set before anything is prepared, so the player has to remember the frame until the video is
  // open.
  player->SetFrame(15);
  player->Play();
  Frames(1);
  EXPECT_EQ(Seen(*player), 15);
  // Seven pictures on from 15 is 22, which is 2 after the loop. The end is told on the way round,
  // too.
  Frames(7 * kFramesAPicture);
  EXPECT_EQ(Seen(*player), 2);
  EXPECT_EQ(events, "prepared end ");
  player->Pause();
  Frames(30);
  EXPECT_EQ(Seen(*player), 2);
  player->SetFrame(7);
  Frames(1);
  EXPECT_EQ(Seen(*player), 7) << "also while it stands";
  player->Play();
  Frames(kFramesAPicture);
  EXPECT_EQ(player->Frame(), 8);
  player->Owner().SetActive(false);
  // Five pictures' worth of time passes while the object is inactive, and none of it may count.
  Frames(30);
  player->Owner().SetActive(true);
  Frames(1);
  EXPECT_EQ(player->Frame(), 8);
  player->Stop();
  EXPECT_FALSE(player->IsPrepared());
}

TEST_F(VideoPlayerTest, PlaysItsSoundInTime) {
  TestVideo video;
  video.volume = 0.4f;
  auto player = Player(video);
  player->SetLoop(true);
  // Frame 10 is one second in, and a second holds 480 whole waves. So the tone starts at the
  // beginning of a wave and can be compared with a sine counted from 0, also beyond the loop.
  player->SetFrame(10);
  player->Play();
  Frames(120);
  player->SetMute(true);
  Frames(10);
  player->SetMute(false);
  Frames(10);
  DestroyNow(&player->Owner());
  Frames(10);
  Sound heard = Finish().left;
  float worst = 0;
  // Leaves out the first 500 samples, about a hundredth of a second, and compares the rest up to
  // the muting, with the loop in the middle.
  for (size_t i = 500; i < 120 * kFrameSamples; ++i)
    worst = std::max(
        worst, std::fabs(heard[i] - 0.4f * static_cast<float>(
                                               std::sin(2 * M_PI * 480 * static_cast<double>(i) / 48000))));
  EXPECT_LT(worst, 0.002f) << "without a gap where it starts again";
  // The checks begin one frame after each switch, which leaves that frame for the change from loud
  // to silent or back.
  EXPECT_LT(Loudest(heard, 121 * kFrameSamples, 130 * kFrameSamples), 1e-4f);
  EXPECT_GT(Loudest(heard, 131 * kFrameSamples, 140 * kFrameSamples), 0.3f);
  EXPECT_LT(Loudest(heard, 141 * kFrameSamples), 1e-4f);
}

TEST_F(VideoPlayerTest, FillsItsTarget) {
  ASSERT_TRUE(Display::Open({.width = 8, .height = 8, .headless = true}));
  auto player = Player({});  // twice as wide as high, a quarter of it black
  player->SetFrame(10);
  player->Prepare();
  Frames(1);
  // The film is 2 to 1. By height in 90 x 30 it is 60 wide and leaves 15 free on both sides. By
  // width in 40 x 40 it is 20 high and leaves 10 free above and below. By width in 90 x 30 it is
  // 45 high, so most of its black part is cut off and grey is seen at y = 25.
  struct Case {
    VideoFit fit;
    int width, height;
    bool edge, middle, top;  // seen: at the left edge, in the middle, near the upper edge
  } cases[] = {
      {VideoFit::kStretch, 40, 40, true, true, false}, {VideoFit::kHeight, 40, 40, true, true, false},
      {VideoFit::kHeight, 90, 30, false, true, false}, {VideoFit::kWidth, 40, 40, false, true, false},
      {VideoFit::kWidth, 90, 30, true, true, true},
  };
  for (const Case& c : cases) {
    auto target = MakeAsset<RenderTexture>(c.width, c.height, false);
    player->SetFit(c.fit);
    player->SetTarget(target);
    // Frame 10 is seen with a grey of about 116, well above the 50, while both the black part and
    // the free margin are below. No frame runs after SetTarget, so the picture has to be there at
    // once.
    auto seen = [&](int x, int y) { return target->ReadPixel(x, y).g > 50; };
    std::string what = NameOf(c.fit) + " " + std::to_string(c.width);
    EXPECT_EQ(seen(c.width / 2, c.height / 2), c.middle) << what;
    EXPECT_EQ(seen(c.width / 2, c.height - 5), c.top) << what;
    // When fitted by width, the free margins lie above and below, so the lower left corner is
    // probed instead of the middle of the left edge.
    EXPECT_EQ(seen(2, c.fit == VideoFit::kWidth ? 3 : c.height / 2), c.edge) << what;
  }
  Display::Close();
}

TEST_F(VideoPlayerTest, SaysWhatIsWrong) {
  // Bytes are looked at right away and throw, whereas a file is opened later and reports through
  // OnError and the log.
  EXPECT_THROW(VideoClip::FromBytes("no video"), std::runtime_error);
  EXPECT_THROW(VideoClip::FromBytes(""), std::runtime_error);
  auto player = SceneObject::Create("Player")->Add<VideoPlayer>();
  player->OnError.Add([](VideoPlayer*, const std::string&) { events += "error "; });
  player->SetFile("/no/such.mp4");
  player->Play();
  Frames(2);
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_EQ(events, "error ");
  EXPECT_EQ(Logged(), "/no/such.mp4: This video can't be played: No such file or directory\n");

  const std::string video = file + ".avi", list = file + ".mp4";
  // The ending doesn't match the NUT data inside, so the format has to be found from the content.
  // The temporary stream closes at the end of the line, so the file is complete before it is
  // played.
  std::ofstream(video) << TestVideo().Bytes();
  player->SetFile(video);
  player->Play();
  Frames(1 + kFramesAPicture);
  EXPECT_EQ(Seen(*player), 1);

  // A list that poses as a video would open whatever it names.
  std::ofstream(list) << "ffconcat version 1.0\nfile " << std::filesystem::path(video).filename().string()
                      << "\n";
  // The list names the video that has just played, so the error must come from refusing the list
  // and not from a missing file.
  events.clear();
  player->SetFile(list);
  player->Play();
  Frames(2);
  EXPECT_EQ(events, "error ");
  EXPECT_NE(Logged().find("can't be played"), std::string::npos);
  std::filesystem::remove(video);
  std::filesystem::remove(list);
}

}  // namespace
