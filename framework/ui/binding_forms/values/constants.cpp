#include "framework/ui/binding_forms/binding/data_source.h"

// Sources of one value, which content and other members may change.
namespace Korvastel::Binding {

template<class T> class ConstantSource : public DataSource {
public:
    T current{}; // authored under the name of the property
    T value() const { return current; }
    void setValue(const T& value) {
        if (value == current) return;
        current = value;
        OnDataChanged();
    }
};
class DataSourceConstantFloat : public ConstantSource<float> {};
class DataSourceConstantInt : public ConstantSource<int32_t> {};
class DataSourceConstantString : public ConstantSource<std::string> {};
class DataSourceConstantEngineObject : public ConstantSource<Ref<Object>> {};

template<class Source> static void DescribeConstant(TypeBuilder<Source>& type, const char* field, const char* property) {
    type.Field(field, &Source::current);
    type.Property(property, &Source::value, &Source::setValue);
}
KORVASTEL_TYPE(DataSourceConstantFloat, "Korvastel.Binding") { DescribeConstant(type, "_value", "value"); }
KORVASTEL_TYPE(DataSourceConstantInt, "Korvastel.Binding") { DescribeConstant(type, "_value", "value"); }
KORVASTEL_TYPE(DataSourceConstantString, "Korvastel.Binding") { DescribeConstant(type, "_text", "text"); }
KORVASTEL_TYPE(DataSourceConstantEngineObject, "Korvastel.Binding") { DescribeConstant(type, "_value", "value"); }

} // namespace Korvastel::Binding
