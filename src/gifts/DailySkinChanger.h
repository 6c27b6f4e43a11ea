#pragma once

#include "engine/content/Guid.h"
#include "engine/device/DateTime.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gifts/SkinBuyHandler.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"

namespace Framework::Core::Sockets {
class Socket;
}

namespace Framework::Custom {

class CheckSignature;
class DraggableBuyHandler;

/// A shop display: each day it shows another set of goods, new looks for furniture or toys. Beside each hangs a sign. A
/// tap on it brings a cheque, and whoever has signed that has bought it; a truck brings it later. The
/// `DraggableBuyHandler` on the same object notes the toys.
///
/// The other sets stand high above the display, where nobody sees them.
class DailySkinChanger : public SkinBuyHandler, public IKeepThings {
public:
    /// Parts of the names by which objects are found: the first sign of a good, and the cheque's picture of it.
    static constexpr const char *PRICE_TAG_TRANFORM_NAME = "pricetag", *IMAGES_ICON_NAME = "icon";
    /// With the good's number behind, in the device's preferences.
    static constexpr const char* PREFERENCES_SKIN_BOUGHT_KEY = "Skin_bought";

    struct RECORD DailySkinSet {
        bool isBought = false, isDelivered = false;
        /// What the cheque says.
        int32_t price = 0;
        Ref<Sprite> icon;
        Ref<Transform> item;
        /// At or above the good's three signs: it can be bought, is on its way, is at home.
        Ref<Clickable> buybutton;
        /// Either the look that is sold, or with `isDraggable` the kind of the toy: that of the `Draggable` on the item.
        Ref<SkinTag> skintag;
        Ref<KeyTag> keyTag;
        bool isDraggable = false;
        /// Where the furniture stands that takes the look.
        std::string roomname;
    };

    /// All below one parent.
    std::vector<Ref<Transform>> sets;
    std::vector<DailySkinSet> skins;
    /// The app that sells them. Where it isn't installed, there is nothing to buy.
    std::string androidBundle;
    /// Holds a canvas with a signature pad, a text for the price, and a picture.
    GuidReference chequeObject;
    /// Always this set, or with -1 that of the day.
    int32_t overideSet = -1;
    /// Things with this tag in a `DataHolderKeyTag` are the display's own. All others fall off a set that is put away.
    Ref<KeyTag> nodropKeytag;
    int32_t currentSetIndex = 0;

    void SetCurrentSetIndex(const DateTime& today);
    void DisplayTodaySkins();
    void SetUpItems(bool isGameInstalled);
    void SetUpItem(int32_t index, bool isGameInstalled);
    /// Shows the cheque for the good with this button.
    void BuyItem(const Transform& button);
    bool IsAppInstalled() const;
    /// The first sign at or below with such a name, hidden ones included; or none.
    static Transform* GetPriceTagTransform(const Component& item, const std::string& name);

    bool IsKeeping(const Draggable& thing) const override;
    void OnStart() override;

private:
    void FindCheque();
    void SignatureDrawer_OnFinished();
    void BuyItem(int32_t index);
    bool IsOwn(const Component& thing) const;
    void Empty(Sockets::Socket& socket) const;

    Ref<GameObject> _checkCanvas;
    Ref<CheckSignature> _signature;
    Ref<Text> _priceText;
    Ref<Image> _iconImage;
    int32_t _buyingItem = -1;  // whose cheque is shown
    Ref<DraggableBuyHandler> _draggableBuyHandler;
};

}  // namespace Framework::Custom
