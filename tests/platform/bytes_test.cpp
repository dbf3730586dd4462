/*
 * Runs bytes through the Base64 and LZW codecs and back, then feeds both with input that is wrong
 * or damaged. Decoders answer bad input with an empty result, and the LZW ones also take a limit
 * on the size of their output.
 */
#include <gtest/gtest.h>

#include <random>

#include "platform/bytes/base64.h"
#include "platform/bytes/lzw.h"

using Bytes = std::vector<BYTE>;

TEST(Base64, WritesAndReadsEveryLengthOfTheLastGroup) {
    const std::pair<Bytes, std::wstring> cases[] = {
        {{}, L""},
        {{'f'}, L"Zg=="},
        {{'f', 'o'}, L"Zm8="},
        {{'f', 'o', 'o'}, L"Zm9v"},
        {{0xFB, 0xFF, 0, 1}, L"+/8AAQ=="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(EncodeBase64(bytes), text);
        EXPECT_EQ(DecodeBase64(text), bytes);
    }
}

TEST(Base64, RefusesWhatIsNoBase64) {
    // Covers foreign characters, a group that is too short, too much padding, a blank and padding
    // before the end.
    for (std::wstring text : {L"C:\\icons\\a.ico", L"Zg=", L"Z===", L"====", L"Zm 9", L"Zg==Zg=="}) {
        EXPECT_FALSE(DecodeBase64(text)) << std::string(text.begin(), text.end());
    }
}

TEST(Lzw, PacksCodesHighestBitFirst) {
    // Codes of nine bits: 256 to start, 97, 98 and 99 for the letters, and 257 to end. These 45
    // bits fill six bytes with three zero bits left over.
    EXPECT_EQ(EncodeLzw(Bytes{'a', 'b', 'c'}), (Bytes{0x80, 0x18, 0x4C, 0x46, 0x38, 0x08}));
    // The first nine bits of the plain letters aren't the starting code, so nothing is decoded.
    EXPECT_EQ(DecodeLzw(Bytes{'a', 'b', 'c'}), Bytes());
}

TEST(Lzw, GivesBackWhatItPacked) {
    std::mt19937 random(7);
    // Lengths around every change of the code's width and around a full dictionary.
    for (size_t length : {1, 2, 253, 254, 255, 256, 257, 765, 766, 767, 3838, 3839, 3840, 3841, 3842, 20000}) {
        // Noise hardly repeats and fills the dictionary fast, steps has runs that grow shorter,
        // and same is a single long run.
        Bytes noise(length), steps(length), same(length, 'x');
        for (size_t i = 0; i < length; ++i) {
            noise[i] = static_cast<BYTE>(random());
            steps[i] = static_cast<BYTE>(i * i >> 6);
        }
        for (const Bytes& bytes : {noise, steps, same}) {
            const std::wstring text = EncodeCompressedText(bytes);
            EXPECT_EQ(DecodeWholeText(text, 100000), bytes) << length;
            // Four characters are one whole Base64 group, so the text stays valid there and the
            // LZW layer has to notice the lost start or end.
            EXPECT_EQ(DecodeWholeText(text.substr(4), 100000), Bytes()) << length;
            EXPECT_EQ(DecodeWholeText(text.substr(0, text.size() - 4), 100000), Bytes()) << length;
        }
    }
}

TEST(Lzw, DamagedDataEndsWithinItsBounds) {
    std::mt19937 random(3);
    Bytes text(5000);
    for (size_t i = 0; i < text.size(); ++i) text[i] = static_cast<BYTE>(i % 37);
    const Bytes packed = EncodeLzw(text);
    for (int round = 0; round < 2000; ++round) {
        Bytes damaged = packed;
        // Flips one random bit of one byte.
        damaged[random() % damaged.size()] ^= static_cast<BYTE>(1 << random() % 8);
        // The output may pass the limit a little, by no more than 4096 bytes.
        EXPECT_LE(DecodeLzw(damaged, 100000).size(), 100000u + 4096);
    }
}
