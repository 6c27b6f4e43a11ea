#pragma once

#include "app/texts/LocalizedTextException.h"

namespace Framework::UI {

/// Base of what shows a text of the town in the selected language, by its key. From the moment when it is first
/// enabled it follows every change.
class LocalizedTextComponent : public Behaviour {
public:
    /// Line breaks become blanks.
    bool InLine = false;

    const std::string& GetKey() const { return _key; }
    WIRED void SetKey(const std::string& key);

    void OnLocalize();
    void OnEnable() override;

protected:
    virtual void SetText(std::string value) = 0;
    /// None where every language looks alike.
    const LocalizedTextException* GetFormat() const { return GetComponent<LocalizedTextException>(); }
    void LogMissingText(const char* kind) const;

private:
    SAVED std::string _key;
};

}  // namespace Framework::UI
