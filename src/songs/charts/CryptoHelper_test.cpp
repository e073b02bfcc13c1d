/*
 * Encrypts a short text with the key material of a chart and checks that CryptoHelper gives it
 * back, and that a wrong password, a missing byte and empty input throw.
 */
#include "songs/charts/CryptoHelper.h"

#include "app/Deployment.h"
#include "config/device/GlobalKey.h"
#include "engine/data/Cryptography.h"
#include "engine/testing/TestApp.h"

namespace songs {
namespace {

TEST(CryptoHelper, OpensChartsThatWereMadeWithItsKey) {
    const TestApp game;
    const auto password = Sha256(config::GlobalKey::GetMidiKey());
    // Repeats the derivation of AES_Decrypt, so a change of salt, count or split there fails here.
    const auto material = DeriveKey(password, app::PackagedKey("chartSalt"), 1000, 48);
    auto chart = *EncryptAes("MThd, and so on", material.substr(0, 32), material.substr(32));
    EXPECT_EQ(CryptoHelper::DeCryptMidiFile(chart), "MThd, and so on");

    EXPECT_THROW(CryptoHelper::AES_Decrypt(chart, "another password"), std::runtime_error);
    EXPECT_THROW(CryptoHelper::DeCryptMidiFile(chart.substr(1)), std::runtime_error);
    EXPECT_THROW(CryptoHelper::DeCryptMidiFile(""), std::runtime_error);
}

}  // namespace
}  // namespace songs
