#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// A lock that opens when its keys are pressed in the right order. Scenes wire each key to `SetCipher` with a character
/// of its own, and the events to lamps and to what is locked.
class CipherLock : public Behaviour {
public:
    /// A character for each key.
    std::string cipherCode;
    /// After a wrong code one begins anew. Otherwise somebody has to call `ResetCipher`.
    bool autoResetCode = true;
    /// Otherwise somebody has to call `CheckCipher`.
    bool autoCheckCipher = true;
    /// What was pressed so far, with a "0" for what is still to come.
    UNSAVED std::u32string insertedCipher;
    UNSAVED int32_t counter = 0;

    FrameworkEvent OnUnlock, OnLock;
    /// For each key, before it is entered.
    FrameworkEvent OnInsertedCorrectKey, OnInsertedIncorrectKey;

    /// Presses a key: the first character counts. A full lock takes no more until it is reset.
    WIRED void SetCipher(const std::string& code);
    WIRED void CheckCipher();
    WIRED void Unlock() { OnUnlock.Invoke(); }
    WIRED void Lock();
    WIRED void ResetCipher();
    /// Empties what was entered, and leaves the count.
    WIRED void SetCipherCodeLength();

    void OnStart() override { SetCipherCodeLength(); }
};

}  // namespace Framework::Custom
