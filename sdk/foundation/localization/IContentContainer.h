#pragma once

namespace Quorvane {

/// Shows a value; whoever fills it need not know how.
template <class T>
class IContentContainer {
public:
    T Content() const {
        T content{};
        ReadContent(content);
        return content;
    }
    virtual void SetContent(const T& content) = 0;

protected:
    ~IContentContainer() = default;
    virtual void ReadContent(T& content) const = 0;
};

}  // namespace Quorvane
