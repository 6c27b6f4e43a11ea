#include "minigames/locks/CipherLock.h"

#include "engine/text/TextLayout.h"

namespace Framework::Custom {

void CipherLock::SetCipher(const std::string& code) {
    const std::u32string wanted = DecodeUtf8(cipherCode), key = DecodeUtf8(code);
    const int32_t length = static_cast<int32_t>(wanted.size());
    if (key.empty() || counter >= length) return;
    (key[0] == wanted[counter] ? OnInsertedCorrectKey : OnInsertedIncorrectKey).Invoke();
    if (counter >= length) return;  // whoever heard of it has pressed keys, too
    insertedCipher.resize(length, U'0');
    insertedCipher[counter++] = key[0];
    if (autoCheckCipher && counter == length) CheckCipher();
}

void CipherLock::CheckCipher() {
    if (insertedCipher == DecodeUtf8(cipherCode))
        Unlock();
    else
        Lock();
}

void CipherLock::Lock() {
    OnLock.Invoke();
    if (autoResetCode) ResetCipher();
}

void CipherLock::ResetCipher() {
    SetCipherCodeLength();
    counter = 0;
}

void CipherLock::SetCipherCodeLength() { insertedCipher.assign(DecodeUtf8(cipherCode).size(), U'0'); }

}  // namespace Framework::Custom
