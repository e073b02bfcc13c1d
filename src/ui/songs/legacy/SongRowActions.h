// What the older lists do for a row's buttons, whichever list holds the row.
#pragma once
#include "engine/base/Event.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace songcards {

// At once where the permission is there, else when the popup that asks for it has closed.
void WithStoragePermission(Callback<> go);

enum class RowPurchase { Bought, OwnedAlready, TooPoor, NotForSale };

// For the price that the row shows: in diamonds where the song has one, else in the profile's coins. `from` is for
// analytics. Who is too poor is taken to the shop, unless `opensShop` is off.
RowPurchase BuySongOfRow(const Shared<songs::ConfigSongDataItem>& song, const std::string& from, bool opensShop = true);

}  // namespace songcards
