#pragma once

namespace Framework::Custom {

class IMediationSdk;
class IKidsNetworkSdk;
class IKidSafeSdk;

/// The networks' SDKs, as the start of the program has brought them. There are advertisements only where it did.
struct AdSdks {
    static inline IMediationSdk* mediation = nullptr;
    static inline IKidsNetworkSdk* kids = nullptr;
    static inline IKidSafeSdk* kidSafe = nullptr;

    /// From now on, each game that starts also starts these networks. None leaves a network out.
    static void Set(IMediationSdk* mediation, IKidsNetworkSdk* kids, IKidSafeSdk* kidSafe);
    static bool AreThere() { return mediation || kids || kidSafe; }
};

}  // namespace Framework::Custom
