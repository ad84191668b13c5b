/*
 * Checks encryption, hashing, hex, Base64, gzip and zip in three ways: against published values,
 * by going there and back, and with damaged input. Bad input has to end in a CipherError or a
 * PackingError, never in a result that is merely wrong.
 */
#include "engine/data/Cipher.h"

#include <gtest/gtest.h>

#include "engine/data/Packing.h"

// The values of NIST SP 800-38A (F.2.1, F.2.5), FIPS 180-4 and RFC 4648.
TEST(Cipher, FollowsTheStandards) {
    std::string start = FromHex("000102030405060708090a0b0c0d0e0f");
    std::string plain = FromHex("6bc1bee22e409f96e93d7e117393172a");
    std::string key128 = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
    std::string key256 = FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    // The plain text is exactly one block, so padding with zeros adds nothing and the result can
    // be compared as it is. The length of the key, 16 or 32 bytes, picks the variant.
    EXPECT_EQ(ToHex(Cipher::Encrypt(plain, key128, start, Cipher::Padding::Zeros)), "7649abac8119b246cee98e9b12e9197d");
    EXPECT_EQ(ToHex(Cipher::Encrypt(plain, key256, start, Cipher::Padding::Zeros)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(ToHex(Cipher::Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    for (auto [bytes, text] : {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // These have too little padding, foreign characters, too much padding, or more text after the
    // padding.
    for (const char* wrong : {"Zg=", "{}", "Z===", "Zg==Zg==", "Zm9v!mFy"}) EXPECT_THROW(FromBase64(wrong), CipherError) << wrong;
}

TEST(Cipher, FillsUpTheLastBlock) {
    std::string key(32, 'k'), start(16, 's');
    for (size_t size : {0, 1, 15, 16, 17, 100}) {
        std::string plain(size, 'x');
        std::string secret = Cipher::Encrypt(plain, key, start);
        // The default padding adds 1 to 16 bytes, a whole block when the last one is full: 15
        // becomes 16, 16 becomes 32 and 100 becomes 112. That is how Decrypt can tell where the
        // text ended.
        EXPECT_EQ(secret.size(), size / 16 * 16 + 16);
        EXPECT_EQ(Cipher::Decrypt(secret, key, start), plain);
    }
    std::string secret = Cipher::Encrypt(std::string(100, 'x'), key, start, Cipher::Padding::Zeros);
    // Zeros don't say how many were added, so Decrypt leaves them in: 100 bytes come back as 112.
    EXPECT_EQ(Cipher::Decrypt(secret, key, start, Cipher::Padding::Zeros), std::string(100, 'x') + std::string(12, '\0'));
    // Without its first byte the secret has 111 bytes, which is no whole number of blocks.
    EXPECT_THROW(Cipher::Decrypt(secret.substr(1), key, start), CipherError);
    EXPECT_THROW(Cipher::Decrypt("", key, start), CipherError);
    EXPECT_THROW(Cipher::Encrypt("x", "short", start), CipherError);
}

TEST(Packing, GzipComesBackOrIsRefused) {
    std::string text;
    for (int i = 0; i < 20000; ++i) text += std::to_string(i);
    std::string packed = Gzip(text);
    EXPECT_LT(packed.size(), text.size() / 2);
    EXPECT_EQ(Gunzip(packed), text);
    EXPECT_EQ(Gunzip(Gzip("")), "");
    EXPECT_THROW(Gunzip(packed.substr(0, packed.size() / 2)), PackingError);
    EXPECT_THROW(Gunzip("no gzip"), PackingError);
    // The second argument limits the unpacked size, and the text has far more than 1000
    // characters.
    EXPECT_THROW(Gunzip(packed, 1000), PackingError);
}

TEST(Packing, AnArchiveComesBackWholeOrNotAtAll) {
    std::string good = Zip({{"Level_1.json", "{}"}, {"more/Level_2.json", std::string(5000, ' ')}});
    const List<ZipEntry> entries = Unzip(good);
    EXPECT_EQ(entries[0].Content, "{}");
    EXPECT_EQ(entries[1].Name, "more/Level_2.json");
    EXPECT_EQ(entries[1].Content.size(), 5000u);

    // The second entry alone has 5000 bytes, so the archive is refused as a whole, although the
    // first would fit.
    EXPECT_THROW(Unzip(good, 4000), PackingError);
    // The name has 12 characters, so this flips one bit in the byte right behind its first
    // occurrence.
    good[good.find("Level_1.json") + 12] ^= 1;
    EXPECT_THROW(Unzip(good), PackingError);
    EXPECT_THROW(Unzip("no archive"), PackingError);
}
