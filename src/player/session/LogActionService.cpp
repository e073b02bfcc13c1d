#include "player/session/LogActionService.h"

namespace player {

void Describe(EnumBuilder<RubyReceiveType>& e) {
    using enum RubyReceiveType;
    e.Values<From_IAP, From_LevelUp, From_Rewarded, From_Quest, From_Online, From_Login_Facebook, From_First_Time,
             From_Daily_Reward, From_Video_Rewarded, From_Challenge, From_Other>();
}

void Describe(EnumBuilder<RubySpendType>& e) {
    using enum RubySpendType;
    e.Values<To_Purchase_Song, To_Add_Life, To_Continue_Game, To_Other>();
}

}  // namespace player
