/*
 * Builds a complete video in memory, in the NUT container, with raw pictures and, if there is a
 * volume, a tone in 16 bit mono. Bytes() sets up the streams, then turns each frame into a piece
 * of sound and a picture, which Write() puts into packets with their times, and returns the
 * finished file as a string. The grey depends on the number of the frame alone, so a test can tell
 * from one pixel which frame it sees.
 */
#pragma once
// Writes small videos of grey pictures without any compression: every frame has a grey of its own.
extern "C" {
#include <libavformat/avformat.h>
}

#include <cmath>
#include <string>
#include <vector>

struct TestVideo {
  int width = 64, height = 32, frames = 20, rate = 10;
  float volume = 0;  // of a tone; 0: no sound track

  // Frame 19, the last by default, gets 206. Frame 23 with 246 is the last that fits into a byte.
  static int GreyOf(int frame) { return 16 + 10 * frame; }  // as the file has it; black is 16

  std::string Bytes() const {
    AVFormatContext* file = nullptr;
    avformat_alloc_output_context2(&file, nullptr, "nut", nullptr);
    // The picture has to be the first stream, as the loop below and AddSoundTrack() count on 0 for
    // it and 1 for the sound.
    AVCodecParameters* picture = avformat_new_stream(file, nullptr)->codecpar;
    picture->codec_type = AVMEDIA_TYPE_VIDEO;
    picture->codec_id = AV_CODEC_ID_RAWVIDEO;
    picture->codec_tag = MKTAG('I', '4', '2', '0');
    picture->format = AV_PIX_FMT_YUV420P;
    picture->width = width;
    picture->height = height;
    file->streams[0]->time_base = {1, rate};
    file->streams[0]->avg_frame_rate = {rate, 1};
    if (volume > 0) AddSoundTrack(*file);
    avio_open_dyn_buf(&file->pb);
    [[maybe_unused]] int begun = avformat_write_header(file, nullptr);
    for (int i = 0; i < frames; ++i) {
      if (volume > 0) Write(file, 1, i, Tone(i));
      Write(file, 0, i, Picture(i));
    }
    av_write_trailer(file);
    uint8_t* bytes = nullptr;
    // Hands the buffer over to the caller, so it is copied and then freed with av_free.
    int size = avio_close_dyn_buf(file->pb, &bytes);
    std::string result(reinterpret_cast<char*>(bytes), static_cast<size_t>(size));
    av_free(bytes);
    avformat_free_context(file);
    return result;
  }

 private:
  static constexpr int kSoundRate = 48000;
  static void AddSoundTrack(AVFormatContext& file) {
    AVCodecParameters* sound = avformat_new_stream(&file, nullptr)->codecpar;
    sound->codec_type = AVMEDIA_TYPE_AUDIO;
    sound->codec_id = AV_CODEC_ID_PCM_S16LE;
    sound->sample_rate = kSoundRate;
    sound->bits_per_coded_sample = 16;
    sound->block_align = 2;
    av_channel_layout_default(&sound->ch_layout, 1);
    file.streams[1]->time_base = {1, kSoundRate};
  }
  // The upper quarter is black, so that one sees which way is up.
  std::string Picture(int frame) const {
    std::string picture(static_cast<size_t>(width * height), static_cast<char>(GreyOf(frame)));
    // Rows are stored from the top, so the first quarter of the bytes is the upper one.
    std::fill_n(picture.begin(), width * height / 4, 16);
    // Two colour planes of half the size, rounded up: 49 x 33 needs 25 x 17 twice, 850 bytes. The
    // value 128 means no colour.
    const int colors = (width + 1) / 2 * ((height + 1) / 2) * 2;
    return picture + std::string(static_cast<size_t>(colors), static_cast<char>(128));
  }
  std::string Tone(int frame) const {
    // A frame rate that divides 48000 fits exactly: 10 gives 4800 samples.
    std::vector<int16_t> samples(static_cast<size_t>(kSoundRate / rate));
    for (size_t i = 0; i < samples.size(); ++i) {
      // Time counts from the start of the video, so the wave runs on across frames. A frame at
      // rate 10 holds 48 whole waves, so even a loop joins without a jump.
      double time = static_cast<double>(i + samples.size() * static_cast<size_t>(frame)) / kSoundRate;
      samples[i] = static_cast<int16_t>(32767 * volume * std::sin(2 * M_PI * 480 * time));
    }
    return {reinterpret_cast<char*>(samples.data()), samples.size() * 2};
  }
  void Write(AVFormatContext* file, int stream, int frame, std::string bytes) const {
    AVPacket* packet = av_packet_alloc();
    av_new_packet(packet, static_cast<int>(bytes.size()));
    std::copy(bytes.begin(), bytes.end(), packet->data);
    packet->stream_index = stream;
    packet->flags = AV_PKT_FLAG_KEY;
    // Writing the header may change a stream's time base, so it is read from the stream: a tenth
    // of a second is 4800 units at 1/48000.
    packet->duration = av_rescale_q(1, {1, rate}, file->streams[stream]->time_base);
    packet->pts = packet->dts = frame * packet->duration;
    av_interleaved_write_frame(file, packet);
    av_packet_free(&packet);
  }
};
